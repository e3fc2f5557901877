import { expect, test } from 'vitest'
import { QVScrollViewState } from '@/framework/enums'
import { useBackend } from '@/net/testBackend'
import { answerDialog, standOnPage } from '../orderBench'
import { OrderListController } from './OrderListController'

const around = useBackend()
const path = '/v1/totalOrder/list'

const openList = async (summaryState = '') => {
  const list = standOnPage(new OrderListController())
  list.summaryState = summaryState
  await list.loadList({ refresh: true })
  return list
}
async function loadToEnd(list: OrderListController) {
  while (list.pagingState.state === QVScrollViewState.inactive) await list.loadList()
}
const numbers = (list: OrderListController) => list.items!.map(({ orderNo }) => orderNo)

test('no order is left out when those before it have been deleted', async () => {
  const all = await openList()
  await loadToEnd(all)
  const everything = numbers(all)

  const list = await openList()
  const [first, second] = list.items!
  for (const row of [first, second]) {
    const deleted = list.delete(row)
    await answerDialog(true)
    await deleted
  }
  await loadToEnd(list)
  expect(numbers(list)).toEqual(everything.slice(2))
})

test('an answer from before a cancellation doesn’t bring the order back', async () => {
  const list = await openList('1')
  await around.backend.answer({ path, delay: 300, body: { code: 200, data: { list: list.items } } })
  const refreshing = list.refreshSilentlyFromStart()
  const cancelled = list.cancel(list.items![0])
  await answerDialog(true)
  await cancelled
  expect(list.items![0].originState).toBe(0)
  const [, ...rest] = numbers(list)
  await refreshing
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(numbers(list)).toEqual(rest)
})
