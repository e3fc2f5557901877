import { expect, test } from 'vitest'
import { openController, attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { EvaluationListController } from './EvaluationListController'

const around = useBackend()
useTestPages('/commentList')

test('reloads the tags on a refresh only and keeps the chosen one', async () => {
  const { controller: reviews } = await openController(EvaluationListController, '/commentList', {
    parameters: { id: '11' },
  })
  const asked = async () => (await around.backend.requests('/v1/quality/project/queryByDeptId')).length
  await expect.poll(() => reviews.items).toHaveLength(10)
  await reviews.loadList()
  await reviews.chooseTag(2)
  expect([reviews.filter, await asked()]).toEqual([3, 1])
  await reviews.loadList({ refresh: true })
  expect([reviews.filter, await asked()]).toEqual([3, 2])
})

test('shows a review once that a new one has pushed onto the next page', async () => {
  const { controller: reviews } = await openController(EvaluationListController, '/commentList', {
    parameters: { id: '11' },
  })
  await expect.poll(() => reviews.items).toHaveLength(10)
  const last = reviews.items!.at(-1)!
  const data = { list: [last, { ...last, content: '又来了一次' }], totalCount: 24 }
  await around.backend.answer({ path: '/v1/quality/evaluation/page', body: { code: 200, data } })
  await reviews.loadList()
  expect(reviews.items!.slice(9).map(({ content }) => content)).toEqual([last.content, '又来了一次'])
})

test('ignores the page’s id if the shop has no department', async () => {
  const list = Object.assign(new EvaluationListController(), { department: '' })
  await attachToPage(list, { id: '71' }, '/takeOuthome').loadAndMarkCompleted()
  const [{ body }] = await around.backend.requests('/v1/quality/evaluation/page')
  expect(body).toMatchObject({ query: { incomeDeptId: '' } })
})
