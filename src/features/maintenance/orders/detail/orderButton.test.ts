import { expect, test } from 'vitest'
import { RepairOrder, UpkeepOrder } from '../workOrders'
import { repairButton, upkeepButton } from './orderButton'

const repair = (state: unknown, timeOut = false) =>
  RepairOrder.fromJson({ id: 1, state, timeOut, createUserId: 'reporter', checkUserId: 'checker' })

test.each([
  [repair('1'), 'worker', false, '前往维修'],
  [repair(null), 'worker', false, '待接单'],
  [repair(2), 'worker', false, '待报修人验收'],
  [repair(3), 'reporter', false, '待管理员验收'],
  [repair(4), 'worker', false, '已验收'],
  [repair(9), 'worker', false, undefined],
  [repair(2), 'reporter', false, '验收通过'],
  [repair(2), 'reporter', true, '验收通过'],
  [repair(3), 'checker', true, '验收通过'],
  [repair(2), 'checker', true, undefined],
  [repair(1), 'manager', true, undefined],
  [repair(1, true), 'manager', true, '催工单'],
])(
  'offers the action that a repair’s state and the user’s role allow: case %#',
  (order, user, isManager, text) => {
    expect(repairButton(order, user, isManager)?.text).toBe(text)
  },
)

test.each([
  [1, false, '前往保养'],
  [4, false, '前往保养'],
  [2, false, '已完成'],
  [3, false, '已停用'],
  [null, false, undefined],
  [4, true, '催工单'],
  [1, true, undefined],
])('for upkeep in the state %j (manager: %j) offers %s', (state, isManager, text) => {
  expect(upkeepButton(UpkeepOrder.fromJson({ state }), isManager)?.text).toBe(text)
})
