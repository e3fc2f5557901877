import { expect, test } from 'vitest'
import { markMaintenanceTasksChanged } from '@/framework/controllers/dataChanged'
import { attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { signInAs, useBackend } from '@/net/testBackend'
import { GroupChatCardController } from '../chat/GroupChatCardController'
import { fetchRepairOrder, finishRepairOrder, repairBody } from '../orders/workOrders'
import { MaintenanceType } from '../taskKinds'
import { MaintenanceHomeController } from './MaintenanceHomeController'

const around = useBackend()
useTestPages('/maintenanceHome', '/maintenanceWorkOrderDetail')

const waiting = '/maintenance/v2/asset/pending/order/wait/page'
const panel = '/maintenance/v2/asset/panel/data'

async function openAs(user: string) {
  signInAs(user)
  const home = attachToPage(new MaintenanceHomeController(), {}, '/maintenanceHome')
  await home.loadAndMarkCompleted()
  return home
}

test('shows a worker the overdue count, the work to accept and the tasks', async () => {
  const home = await openAs('13800000000')
  await expect.poll(() => home.acceptanceOrders.map(({ name }) => name)).toEqual(['2 号生活水泵：无法启动'])
  await expect.poll(() => home.overdueCount).toBeGreaterThan(0)
  expect(home.items?.map(({ name }) => name)).toContain('1 号排污泵：漏水')
})

test('reloads the group chat together with the tasks', async () => {
  const home = await openAs('13800000000')
  home.chat = attachToPage(new GroupChatCardController(), {}, '/maintenanceHome')
  await home.loadList({ refresh: true })
  await expect.poll(() => home.chat?.group?.name).toBe('物业工程班')
})

test.each([
  ['13900000000', 1],
  ['13700000000', 2],
])('requests no tasks for %s, who has the role %i', async (user, role) => {
  const home = await openAs(user)
  expect([home.role, home.items, await around.backend.requests(waiting)]).toEqual([role, [], []])
})

test('shows the tasks even if the counters fail to load', async () => {
  await around.backend.answer({ path: panel, drop: true })
  const home = await openAs('13800000000')
  expect([home.items?.length === 0, home.overdueCount]).toEqual([false, 0])
})

test('removes a finished task from the middle of a long list', async () => {
  const home = await openAs('13600000000')
  while (home.items!.length < 150) await home.loadList()
  const task = home.items![130]
  const opened = home.open(task)
  expect(pages.current?.input).toEqual({ id: task.pendingOrderNum, type: '2' })
  await finishRepairOrder(repairBody(await fetchRepairOrder(task.pendingOrderNum!)))
  markMaintenanceTasksChanged()
  pages.current!.close()
  await opened
  expect([home.items!.length, home.items!.includes(task)]).toEqual([149, false])
  // The list also refreshes.
  await expect.poll(() => home.loadList()).toBe(true)
  const ids = home.items!.map(({ id }) => id)
  expect([new Set(ids).size, ids.includes(task.id)]).toEqual([ids.length, false])
})

test('shows a finished task again if its result was rejected before the worker returned', async () => {
  const home = await openAs('13800000000')
  const task = home.items!.find(({ type }) => type === MaintenanceType.repair)!
  const opened = home.open(task)
  markMaintenanceTasksChanged()
  pages.current!.close()
  await opened
  expect(home.items!.some(({ id }) => id === task.id)).toBe(false)
  await expect.poll(() => home.items!.some(({ id }) => id === task.id)).toBe(true)
})
