import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { ReviewPublishController } from './ReviewPublishController'
import { ReviewSubmission } from './reviewRecords'
import { fetchEvaluationPage, postReviewSubmission } from './reviewRequests'

const around = useBackend()
useTestPages('/commentPublish')

test.each([true, false])('a review whose answer got lost shows once; it had arrived: %s', async (arrived) => {
  const { controller, closed } = await openController(ReviewPublishController, '/commentPublish', {
    parameters: { id: '11' },
  })
  const content = (controller.entries.content = '汤很鲜')
  await around.backend.answer({ path: '/v1/quality/evaluation/save', drop: true })
  await expect(controller.publish()).rejects.toThrow()
  if (arrived)
    await postReviewSubmission(ReviewSubmission.make({ incomeDeptId: '11', evaluationList: [], content }))

  await controller.publish()
  await closed
  const query = { incomeDeptId: '11', tagId: null }
  const { list } = await fetchEvaluationPage({ currentPage: 1, numPerPage: 10, query })
  expect(list.filter((review) => review.content === content)).toHaveLength(1)
})
