/*
 * Tests the two plan controllers against a test backend, opening each on its page path with
 * parameters. The list cases check the title, the items and the request for a kind. The detail
 * cases prepare the answer to the info request first, then compare the rows built from it.
 */
import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { PlanDetailController } from './PlanDetailController'
import { PlanListController } from './PlanListController'

const around = useBackend()
useTestPages('/maintenancePlanList', '/maintenancePlanDetail')

const [patrol, upkeep] = ['/maintenance/v2/asset/inspection/plan', '/maintenance/v2/asset/maintain/plan']

// Kind 2 exists but has no plans, and `x` isn't a number. Both must give an empty title, no items
// and no request.
test.each([
  ['0', '全年巡检计划', patrol],
  ['3', '全年保养计划', upkeep],
  ['2', '', null],
  ['x', '', null],
])('requests plans of the kind %s from their own path', async (type, title, path) => {
  const input = { parameters: { type } }
  const { controller: plans } = await openController(PlanListController, '/maintenancePlanList', input)
  expect([plans.title, !!plans.items?.length]).toEqual([title, !!path])
  const asked = await around.backend.requests()
  // `toMatchObject` also compares the lengths of arrays, so the empty list proves that nothing was
  // requested.
  expect(asked).toMatchObject(
    path ? [{ path: `${path}/page`, body: { currentPage: 1, numPerPage: 10, query: {} } }] : [],
  )
})

/**
 * The middle point has no name and must leave a gap between two commas.
 */
const points = [{ pointName: '水泵' }, {}, { pointName: '电梯' }]

test.each([
  ['0', { endTime: '2027-01-31', takeTime: '18:00', sequence: 0 }, '2027-01-31  18:00', '依次巡检'],
  ['0', { takeTime: '18:00', inspectionPointList: points }, '  18:00', '可以随机', '水泵，，电梯'],
  ['3', { endTime: '2027-01-31', takeTime: '18:00', totalCost: 3 }, '2027-01-31  3', undefined],
])(
  'shows the end and the points of a plan of the kind %s with %j',
  async (type, plan, end, order, places?: string) => {
    const path = `${type === '0' ? patrol : upkeep}/info`
    await around.backend.answer({ path, body: { code: 200, data: { id: '1', ...plan } } })
    const input = { parameters: { type, id: '1' } }
    const { controller } = await openController(PlanDetailController, '/maintenancePlanDetail', input)
    const { 截止时间: until, 巡检顺序: sequence, 巡检点: route } = controller.rows
    // A null route counts as undefined here, so that cases without points can leave out `places`.
    expect([until, sequence, route ?? undefined]).toEqual([end, order, places])
  },
)
