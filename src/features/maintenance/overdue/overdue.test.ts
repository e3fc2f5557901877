import { expect, test } from 'vitest'
import { attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { signInAs, useBackend } from '@/net/testBackend'
import { PendingOrder } from '../pendingOrders'
import { TaskListController } from './TaskListController'

const around = useBackend()
useTestPages('/maintenanceTaskList')

test.each([
  ['13800000000', '', null, '超时待办任务', ['巡检', '整改', '维修', '保养', '']],
  ['13800000000', '2', '2', '超时待办任务', ['巡检', '整改', '维修', '保养', '']],
  ['13900000000', '0', '0', '超时巡检任务', ['催检', '催工单', '催工单', '催工单', '']],
  ['13700000000', '', null, '', ['催检', '催工单', '催工单', '催工单', '']],
])('shows %s the overdue tasks of the kind "%s"', async (user, kind, type, title, actions) => {
  signInAs(user)
  const tasks = attachToPage(new TaskListController(), { type: kind }, '/maintenanceTaskList')
  await tasks.loadAndMarkCompleted()
  const [{ body }] = await around.backend.requests('/maintenance/v2/asset/pending/order/wait/page')
  expect(body).toEqual({ currentPage: 1, numPerPage: 10, query: { timeout: true, type } })
  const shown = [0, 1, 2, 3, 7].map((type) => tasks.actionOf(PendingOrder.make({ type })))
  expect([tasks.title, shown]).toEqual([title, actions])
})
