import { standOnPage } from '@/framework/controllers/testPages'
import { expect, test, vi } from 'vitest'
import { QVScrollViewState } from '@/framework/enums'
import { useBackend } from '@/net/testBackend'
import { answerDialog } from '../orderBench'
import { OrderListController } from './OrderListController'

const around = useBackend()
const path = '/v1/totalOrder/list'

const openList = async (summaryState: string, pageSize = 10) => {
  const list = standOnPage(new OrderListController())
  list.summaryState = summaryState
  list.pagingState.pageSize = pageSize
  await list.loadList({ refresh: true })
  return list
}
async function loadToEnd(list: OrderListController) {
  while (list.pagingState.state === QVScrollViewState.inactive) await list.loadList()
}
const numbers = (list: OrderListController) => list.items!.map(({ orderNo }) => orderNo)

async function confirm(action: Promise<void>) {
  await answerDialog(true)
  await action
}

test('no order is left out or shown twice when those before it have been cancelled and deleted', async () => {
  const all = await openList('1')
  const everything = numbers(all)

  const list = await openList('1', 4)
  const [first, second, third] = list.items!
  await confirm(list.cancel(first))
  await confirm(list.delete(first))
  await confirm(list.delete(second))
  await confirm(list.cancel(third))
  await loadToEnd(list)
  expect(numbers(list)).toEqual(everything.slice(2))
})

test('an answer from before a cancellation doesn’t bring the order back', async () => {
  const list = await openList('1')
  await around.backend.answer({ path, delay: 300, body: { code: 200, data: { list: list.items } } })
  const refreshing = list.refreshSilentlyFromStart()
  await expect.poll(() => around.backend.requests(path)).toHaveLength(2)
  await confirm(list.cancel(list.items![0]))
  expect(list.items![0].originState).toBe(0)
  const [, ...rest] = numbers(list)
  await refreshing
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(numbers(list)).toEqual(rest)
})

test('a cancellation that is answered late reaches the list that was opened meanwhile', async () => {
  const left = await openList('')
  await around.backend.answer({ path: '/v2/activity/order/cancel', delay: 300 })
  const cancelled = left.cancel(left.items![0])
  await answerDialog(true)
  left.page.close()
  const list = await openList('')
  expect(list.items![0].originState).toBe(1)
  await cancelled
  await vi.waitFor(() => expect(list.items![0].originState).toBe(0))
})
