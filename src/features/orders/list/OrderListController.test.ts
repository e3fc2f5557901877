import { answerQuestion, attachToPage } from '@/framework/controllers/testPages'
import { expect, onTestFinished, test, vi } from 'vitest'
import { followAbsences } from '@/framework/controllers/followAbsences'
import { QVScrollViewState } from '@/framework/loadingStates'
import { useBackend } from '@/net/testBackend'
import type { Script } from '@/platform/standIn'
import { cancelOrder, deleteOrder } from '../orderActions'
import { OrderListController } from './OrderListController'

const around = useBackend()
const path = '/v1/totalOrder/list'

const openList = async (summaryState: string, pageSize = 10) => {
  const list = attachToPage(new OrderListController())
  list.summaryState = summaryState
  list.pagingState.pageSize = pageSize
  await list.loadList({ refresh: true })
  return list
}
async function loadToEnd(list: OrderListController) {
  while (list.pagingState.state === QVScrollViewState.inactive) await list.loadList()
}
const numbers = (list: OrderListController) => list.items!.map(({ orderNo }) => orderNo)

async function confirm(action: Promise<unknown>) {
  await answerQuestion(true)
  await action
}

test('neither skips nor repeats orders after others were cancelled or deleted', async () => {
  const everything = numbers(await openList('1'))

  const cancelling = await openList('1', 4)
  await confirm(cancelOrder(cancelling.items![0]))
  await loadToEnd(cancelling)
  expect(numbers(cancelling)).toEqual(everything)

  const list = await openList('1', 4)
  const [first, second, third] = list.items!
  await confirm(cancelOrder(first))
  await confirm(list.delete(first))
  await confirm(list.delete(second))
  await confirm(cancelOrder(third))
  await loadToEnd(list)
  expect(numbers(list)).toEqual(everything.slice(3))
})

test('keeps cancellations and deletions that are newer than the response', async () => {
  const list = await openList('1')
  await around.backend.answer({ path, delay: 300, body: { code: 200, data: { list: list.items } } })
  const refreshing = list.refreshSilentlyFromStart()
  await expect.poll(() => around.backend.requests(path)).toHaveLength(2)
  const [first, second] = list.items!
  await confirm(cancelOrder(first))
  await confirm(deleteOrder(second.orderNo))
  expect(list.stateOf(first)).toBe(0)
  await refreshing
  expect([list.stateOf(list.items![0]), numbers(list).includes(second.orderNo)]).toEqual([0, false])
})

test('shows changes made on detail pages without a reload', async () => {
  const list = await openList('')
  await around.backend.answer({ path: '/v2/activity/order/cancel', delay: 300 })
  const [first, second] = list.items!
  const cancelled = cancelOrder(first)
  await answerQuestion(true)
  expect(list.stateOf(first)).toBe(1)
  await cancelled
  await confirm(deleteOrder(second.orderNo))
  list.onPageVisibleAgain()
  expect([list.stateOf(first), numbers(list).includes(second.orderNo)]).toEqual([0, false])
  expect(await around.backend.requests(path)).toHaveLength(1)
})

test('updates the orders when the app returns after a long time, but not after a payment in another app', async () => {
  const { shell } = (globalThis as unknown as { phone: { shell: Script } }).phone
  const stop = followAbsences()
  const list = await openList('1')
  await around.backend.answer({ path, body: { code: 200, data: { list: [] } } })
  const leaveFor = (minutes: number) => {
    shell.emit('lifecycle', 'paused')
    vi.setSystemTime(Date.now() + minutes * 60_000)
    shell.emit('lifecycle', 'resumed')
  }
  leaveFor(2)
  leaveFor(20)
  await expect.poll(() => list.items).toEqual([])
  expect(await around.backend.requests(path)).toHaveLength(2)
  vi.useRealTimers()
  stop()
})

test('updates the orders once the network is back after a long time', async () => {
  const { shell, network } = (
    globalThis as unknown as { phone: Record<string, Script & { connections: unknown }> }
  ).phone
  onTestFinished(followAbsences())
  onTestFinished(() => {
    network.connections = null
    vi.useRealTimers()
  })
  const list = await openList('1')
  await around.backend.answer({ path, body: { code: 200, data: { list: [] } } })
  shell.emit('lifecycle', 'paused')
  vi.setSystemTime(Date.now() + 20 * 60_000)
  network.connections = ['none']
  shell.emit('lifecycle', 'resumed')
  await around.backend.idle()
  network.connections = ['wifi']
  network.emit('connections', ['wifi'])
  await expect.poll(() => list.items).toEqual([])
})
