import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { EditorPicture } from '@/media/grids/EditorPicture'
import { useBackend } from '@/net/testBackend'
import { ReviewPublishController } from './ReviewPublishController'
import { fetchEvaluationPage } from './reviewRequests'

const around = useBackend()
useTestPages('/commentPublish')
const save = '/v1/quality/evaluation/save'
const open = () => openController(ReviewPublishController, '/commentPublish', { parameters: { id: '11' } })

test.each([
  ['is lost on its way', true, 2],
  ['has arrived without a response', 'answer', 1],
] as const)('publishes a review once that %s', async (_, drop, tries) => {
  const { controller: review, closed } = await open()
  review.entries.content = '汤很鲜'
  review.entries.pictures = [EditorPicture.stored('https://example.com/files/soup.jpg', 'soup.jpg')]
  ;[5, 4, 4].forEach((score, index) => (review.entries.scores[index].value = score))
  await around.backend.answer({ path: save, drop })
  if (tries > 1) await expect(review.publish()).rejects.toThrow()
  await review.publish()
  await closed
  const query = { incomeDeptId: '11', tagId: null }
  const { list } = await fetchEvaluationPage({ currentPage: 1, numPerPage: 10, query })
  expect(list.filter(({ content }) => content === '汤很鲜')).toMatchObject([{ score: 4.3 }])
  expect(await around.backend.requests(save)).toHaveLength(tries)
})
