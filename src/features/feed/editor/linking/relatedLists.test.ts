/*
 * Runs both pickers' list controllers against the test backend and checks the requests they send
 * and the rows they end up with.
 */
import { expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { RelatedActivityListController } from './RelatedActivityListController'
import { RelatedCourseListController } from './RelatedCourseListController'

const around = useBackend()

test('searches joined and published activities', async () => {
  const list = attachToPage(new RelatedActivityListController())
  await list.loadList({ refresh: true })
  await list.choose({ arePublished: false, keyword: '陶艺' })
  await list.choose({ arePublished: true, keyword: '陶艺' })
  const queries = async (path: string) =>
    (await around.backend.requests(path)).map(({ body }) => body.query as object)
  // The first load and the first search go to the joined activities. Switching to the published
  // ones adds no third request here.
  expect(await queries('/v2/activity/myJoin')).toEqual([
    { activitySearchState: -1, activityName: '' },
    { activitySearchState: -1, activityName: '陶艺' },
  ])
  expect(await queries('/v2/activity/page')).toEqual([{ activityName: '陶艺' }])
})

test('lists and searches the user’s courses by course id, finished ones first', async () => {
  // The inner id differs from `courseId`, 501 against 1, so the ids expected below show which of
  // the two is used.
  const order = (id: number) => ({ courseId: id, courseInfo: { id: 500 + id, title: `第${id}课` } })
  const courses = Array.from({ length: 12 }, (_, index) => order(index + 1))
  const data = { finishList: [order(20), { courseInfo: null }], unFinishList: courses }
  const path = '/v2/course/order/myList'
  // One answer is for the first load, the other for the search, which fetches the orders again.
  await around.backend.answer({ path, body: { code: 200, data }, times: 2 })
  const list = attachToPage(new RelatedCourseListController())
  await list.loadList({ refresh: true })
  expect(list.items!.map(({ id }) => id).slice(0, 2)).toEqual(['20', '1'])
  await list.loadList()
  // One finished order with a course and twelve unfinished ones give 13 rows, as the order without
  // course info is dropped. Asking for more rows sends no second request, although 13 is more than
  // a page of ten.
  expect([list.items!.length, (await around.backend.requests(path)).length]).toEqual([13, 1])

  await list.choose('12')
  // Of the titles 1 to 12 and 20, a single one contains "12".
  expect(list.items!.map(({ title }) => title)).toEqual(['第12课'])
})
