import { expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { ActivityListController } from './ActivityListController'

const around = useBackend()
const listPath = '/v2/activity/pageCourseList'
const typesPath = '/v2/activity/getActivityType'

const open = (input = {}) => attachToPage(new ActivityListController(), input, '/course')
const lastQuery = async () => (await around.backend.requests(listPath)).at(-1)!.body.query
const labels = (list: ActivityListController) => list.menus.businessType?.map(({ label }) => label)

test.each([
  [{}, { businessType: -1, free: -1, queryDate: '' }, 4],
  [
    { communityId: 'c1', businessType: '4' },
    { communityId: 'c1', businessType: '4', free: -1, queryDate: '' },
    undefined,
  ],
])('opened with %o, sends the query %o', async (input, query, kinds) => {
  const list = open(input)
  await list.loadAndMarkCompleted()
  expect(await lastQuery()).toEqual(query)
  await expect.poll(() => labels(list)?.length).toBe(kinds)
})

test('shows the activities without their kinds, and loads those again', async () => {
  await around.backend.answer({ path: typesPath, status: 500 })
  const list = open()
  await list.loadAndMarkCompleted()
  expect([list.items?.length, labels(list)]).toEqual([10, ['全部']])
  await Promise.all([list.refreshSilentlyFromStart(), list.chooseMenus({ businessType: -1, free: 1 })])
  await expect.poll(() => labels(list)).toEqual(['全部', '邻里活动', '公益活动', '社区活动'])
  expect(await lastQuery()).toMatchObject({ free: 1 })
})

test('reloads for another day, but not for the same one', async () => {
  const list = open()
  await list.loadAndMarkCompleted()
  await list.chooseDay('2030-01-01')
  expect([await lastQuery(), list.items]).toMatchObject([{ queryDate: '2030-01-01' }, []])
  await list.chooseDay('2030-01-01')
  expect(await around.backend.requests(listPath)).toHaveLength(2)
})
