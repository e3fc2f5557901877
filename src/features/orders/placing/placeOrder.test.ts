import { beforeEach, expect, test } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { storeUserId } from '@/data/storedKeys'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { BaseController } from '@/framework/controllers/BaseController'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { pages } from '@/framework/navigation/pageStack'
import { apiPost } from '@/net/apiClient'
import { useBackend } from '@/net/testBackend'
import { answerDialog } from '../testOrders'
import { OrderStatus } from '../orderStatus'
import { OrderType } from '../orderTypes'
import { offerUnpaidOrder, placeOrder } from './placeOrder'

const around = useBackend()
useTestPages('/paymentPage', '/myOrder', '/scenicCheckout')
const path = '/v2/somewhere/createOrder'
const wanted = { orderType: OrderType.scenic, things: [{ ticketId: '5' }] }

interface Chosen {
  count?: number
  remarks?: string
  amount?: number
}
function place({ count = 1, remarks = '', amount = 88 * count }: Chosen = {}) {
  const content = { ticketId: '5', count, remarks }
  return placeOrder({ ...wanted, body: { count, remarks }, content, amount }, (data) =>
    apiPost(path, { data }),
  )
}
const answer = (data: unknown, more = {}) =>
  around.backend.answer({ path, body: { code: 200, data }, ...more })
const sent = async () => (await around.backend.requests(path)).length

/** The user's only order: one ticket, for which the cashier asks 88. */
async function answerList(state: number, said: object = {}, times = 1) {
  const snapshot = { ticketId: 5, ticketName: '成人票', count: 1, remarks: null, ...said }
  const order = { orderNo: 71, orderType: OrderType.scenic, originState: state, createTime: now(), snapshot }
  await around.backend.answer({
    path: '/v1/totalOrder/list',
    times,
    body: { code: 200, data: { list: [order] } },
  })
  await around.backend.answer({ path: '/v2/pay/payState', body: { code: 200, data: { payAmount: 88 } } })
}
const now = () => new Date(Date.now() + 8 * 60 * 60 * 1000).toISOString().slice(0, 19).replace('T', ' ')

beforeEach(() => void KeyValueStore.setString('unanswered', ''))

test('two taps make one order, and the same purchase goes back to it while it is unpaid', async () => {
  await answer({ orderNo: 71, isPay: true }, { delay: 50 })
  const [first, second] = await Promise.all([place(), place()])
  expect([first.orderNo, second]).toEqual(['71', first])
  await answerList(OrderStatus.awaitingPayment)
  expect(await place()).toMatchObject({ orderNo: '71', isPay: true, amount: 88 })
  expect(await sent()).toBe(1)
  await answerList(OrderStatus.usable)
  await answer({ orderNo: '72', isPay: true })
  expect(await place()).toMatchObject({ orderNo: '72', isPay: true })
})

test.each<[string, Chosen]>([
  ['number', { count: 2 }],
  ['remark', { remarks: '要靠窗' }],
  ['price', { amount: 66 }],
])('of an unpaid order with another %s the user decides, who reads what it is', async (_, chosen) => {
  const decide = async (isWanted?: boolean) => {
    await answerList(OrderStatus.awaitingPayment)
    const placing = place(chosen)
    placing.catch(() => {})
    await expect.poll(() => pages.routes.at(-1)?.view.props).toMatchObject({ message: '成人票\n¥88.00' })
    await answerDialog(isWanted)
    return placing
  }
  expect(await decide(true)).toMatchObject({ orderNo: '71', isPay: true, amount: 88 })
  await expect(decide()).rejects.toThrow()
  expect(await sent()).toBe(0)
  await answer({ orderNo: 72, isPay: true })
  expect((await decide(false)).orderNo).toBe('72')
})

test('an order for something else, or of another user, is never in the way', async () => {
  await answerList(OrderStatus.awaitingPayment, { ticketId: 6 })
  await answer({ orderNo: '72', isPay: true })
  expect((await place()).orderNo).toBe('72')
})

test('of what nobody can have twice there is no second order', async () => {
  await answerList(OrderStatus.awaitingPayment)
  const unique = { ...wanted, body: {}, content: { count: 2 }, amount: 88, isUnique: true }
  const placing = placeOrder(unique, (data) => apiPost(path, { data }))
  await Promise.all([expect(placing).rejects.toThrow(), answerDialog(false)])
  expect(await sent()).toBe(0)
})

test('an order that can no longer be paid is in nobody’s way', async () => {
  const late = { payAmount: 88, remainingTime: 0 }
  await around.backend.answer({ path: '/v2/pay/payState', body: { code: 200, data: late } })
  await answerList(OrderStatus.awaitingPayment)
  await answer({ orderNo: '72', isPay: true })
  expect((await place()).orderNo).toBe('72')
})

test('who leaves the page while own orders are looked for is asked nothing, and orders nothing', async () => {
  void pages.open('/scenicCheckout')
  await answerList(OrderStatus.awaitingPayment)
  const placing = place({ count: 2 })
  pages.current!.close()
  await expect(placing).rejects.toThrow()
  expect(pages.routes).toHaveLength(1)
  expect(await sent()).toBe(0)
})

test('one that costs nothing is found after a lost answer, and only then', async () => {
  const free = { amount: 0 }
  await answer(null, { body: undefined, drop: true })
  await expect(place(free)).rejects.toThrow()
  await around.backend.answer({ path: '/v1/totalOrder/list', status: 500 })
  await expect(place(free)).rejects.toThrow()
  await answerList(OrderStatus.usable, {}, 2)
  expect(await place(free)).toMatchObject({ orderNo: '71', isPay: false })
  expect(await sent()).toBe(1)
  await answerList(OrderStatus.usable)
  await answer({ orderNo: '72', isPay: false })
  expect(await place(free)).toMatchObject({ orderNo: '72', isPay: false })
})

test('of a free one with another number the user decides after a lost answer', async () => {
  await answer(null, { body: undefined, drop: true })
  await expect(place({ amount: 0 })).rejects.toThrow()
  await answerList(OrderStatus.usable, {}, 2)
  await answer({ orderNo: '72', isPay: false })
  const placing = place({ amount: 0, count: 2 })
  await expect.poll(() => pages.routes.at(-1)?.view.props).toMatchObject({ title: '你刚才已经下单：成人票' })
  await answerDialog(false)
  expect(await placing).toMatchObject({ orderNo: '72' })
})

test('what the server has refused, or never got, is simply sent again', async () => {
  await answer(null, { body: { code: 500, message: '名额不足' } })
  await expect(place()).rejects.toThrow('名额不足')
  await answer(null, { body: undefined, drop: true })
  await expect(place()).rejects.toThrow()
  await answer({ orderNo: '71', isPay: true })
  expect((await place()).orderNo).toBe('71')
  expect(await sent()).toBe(3)
})

test('nobody goes on with the order of a user who has signed out', async () => {
  void storeUserId('13800000000')
  await answer({ orderNo: '71', isPay: true }, { delay: 100 })
  const placing = place()
  await expect.poll(sent).toBe(1)
  void storeUserId('')
  await expect(placing).rejects.toThrow()
})

test('where nothing is left, the own order that holds it can be paid in place of the page, which asks once', async () => {
  const openPage = async () =>
    (await openController(class extends BaseController {}, '/scenicCheckout')).controller.page
  const offer = async (page: PageRoute, answer: boolean) => {
    await answerList(OrderStatus.awaitingPayment, { count: 9 })
    await Promise.all([offerUnpaidOrder(wanted, page), answerDialog(answer)])
  }
  const first = await openPage()
  expect(await offerUnpaidOrder(wanted, first)).toBe(false)
  await offer(first, false)
  await answerList(OrderStatus.awaitingPayment, { count: 9 })
  expect(await offerUnpaidOrder(wanted, first)).toBe(false)
  first.close()

  const second = await openPage()
  await offer(second, true)
  await expect.poll(() => pages.current?.path).toBe('/paymentPage')
  expect(second.isOpen).toBe(false)
})
