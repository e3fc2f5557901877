import { expect, test } from 'vitest'
import { answerQuestion, openController, useTestPages } from '@/framework/controllers/testPages'
import { EditorPicture } from '@/media/grids/EditorPicture'
import { useBackend } from '@/net/testBackend'
import { ReviewPublishController } from './ReviewPublishController'
import { fetchEvaluationPage } from './reviewRequests'

const around = useBackend()
useTestPages('/commentPublish')
const save = '/v1/quality/evaluation/save'
const open = () => openController(ReviewPublishController, '/commentPublish', { parameters: { id: '11' } })

test.each(['answer', true] as const)('a review that was lost (%s) shows once', async (drop) => {
  const { controller: review, closed } = await open()
  review.entries.content = '汤很鲜'
  review.entries.pictures = [EditorPicture.stored('https://example.com/files/soup.jpg', 'soup.jpg')]
  ;[5, 4, 4].forEach((score, index) => (review.entries.scores[index].value = score))
  await around.backend.answer({ path: save, drop })
  await expect(review.publish()).rejects.toThrow()
  await review.publish()
  await closed
  const scores = async () => {
    const query = { incomeDeptId: '11', tagId: null }
    const { list } = await fetchEvaluationPage({ currentPage: 1, numPerPage: 10, query })
    return list.filter(({ content }) => content === '汤很鲜').map(({ score }) => score)
  }
  expect(await scores()).toEqual([4.3])
})

test('a second version is published only if the person wants both', async () => {
  const { controller: review } = await open()
  review.entries.scores[0].value = 5
  await around.backend.answer({ path: save, drop: 'answer' })
  await expect(review.publish()).rejects.toThrow()
  review.entries.scores[0].value = 1
  void answerQuestion('不用了')
  await expect(review.publish()).rejects.toThrow()
  expect([await around.backend.requests(save), review.page.isOpen]).toMatchObject([{ length: 1 }, true])
})
