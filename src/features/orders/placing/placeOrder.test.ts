import { beforeEach, expect, test } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { storeUserId } from '@/data/storedKeys'
import { useTestPages } from '@/framework/controllers/testPages'
import { apiPost } from '@/net/apiClient'
import { signInAs, useBackend } from '@/net/testBackend'
import { OrderStatus } from '../orderStatus'
import { OrderType } from '../orderTypes'
import { placeOrder } from './placeOrder'

const around = useBackend()
useTestPages('/paymentPage', '/myOrder')
const path = '/v2/somewhere/createOrder'
const list = '/v1/totalOrder/list'

const place = (count = 1, amount = 88 * count, remarks = '') =>
  placeOrder(
    { orderType: OrderType.scenic, body: { count, remarks }, bought: { ticketId: 5, count }, amount },
    (data) => apiPost(path, { data }),
  )
const answer = (data: unknown, more = {}) =>
  around.backend.answer({ path, body: { code: 200, data }, ...more })
const sent = async () => (await around.backend.requests(path)).length
const payState = '/v2/pay/payState'
const now = () => textOf(Date.now())
const textOf = (time: number) =>
  new Date(time + 8 * 60 * 60 * 1000).toISOString().slice(0, 19).replace('T', ' ')
/** The user's only order, and what the cashier asks for it. */
const answerList = async (order: object, payAmount = 88) => {
  await around.backend.answer({ path: list, body: { code: 200, data: { list: [order] } } })
  await around.backend.answer({ path: payState, body: { code: 200, data: { payAmount } } })
}

beforeEach(() => {
  void KeyValueStore.setString('openOrders', '')
  void KeyValueStore.setString('unanswered', '')
})

test('two taps make one order, and the same purchase goes back to it while it is unpaid', async () => {
  await answer({ orderNo: 71, isPay: true }, { delay: 50 })
  const [first, second] = await Promise.all([place(), place()])
  expect([first.orderNo, second]).toEqual(['71', first])

  await answerList({ orderNo: '71', originState: OrderStatus.awaitingPayment })
  expect(await place()).toMatchObject({ orderNo: '71', isPay: true })
  expect(await sent()).toBe(1)

  await answerList({ orderNo: '71', originState: OrderStatus.usable })
  await answer({ orderNo: '72', isPay: false })
  expect(await place()).toMatchObject({ orderNo: '72', isPay: false })
})

test.each([
  { state: OrderStatus.awaitingPayment, isPay: true },
  { state: OrderStatus.usable, isPay: false },
])('an order whose answer was lost is found (state $state) and not made again', async ({ state, isPay }) => {
  const buy = () => place(1, isPay ? 88 : 0)
  await answer(null, { body: undefined, drop: true })
  await expect(buy()).rejects.toThrow()
  await around.backend.answer({ path: list, status: 500 })
  await expect(buy()).rejects.toThrow()
  const found = { orderNo: '71', originState: state, createTime: now() }
  await answerList(found)
  expect(await buy()).toMatchObject({ orderNo: '71', isPay })
  expect(await sent()).toBe(1)

  // Whoever buys the same once more gets another one.
  await answerList({ ...found, originState: OrderStatus.usable })
  await answer({ orderNo: '72', isPay })
  expect(await buy()).toMatchObject({ orderNo: '72', isPay })
})

test('an order whose answer was lost, and which was then paid from the list, is no new purchase', async () => {
  await answer(null, { body: undefined, drop: true })
  await expect(place()).rejects.toThrow()
  const snapshot = { payAmount: 66 }
  await answerList({ orderNo: '71', originState: OrderStatus.usable, createTime: now(), snapshot })
  await answer({ orderNo: '72', isPay: true })
  expect(await place()).toMatchObject({ orderNo: '72', isPay: true })
})

test('what the server has refused, or never got, is simply sent again', async () => {
  await answer(null, { body: { code: 500, message: '名额不足' } })
  await expect(place()).rejects.toThrow('名额不足')
  await answer(null, { body: undefined, drop: true })
  await expect(place()).rejects.toThrow()
  await answerList({
    orderNo: '1',
    originState: OrderStatus.awaitingPayment,
    createTime: '2026-01-01 10:00:00',
  })
  await answer({ orderNo: '71', isPay: true })
  expect((await place()).orderNo).toBe('71')
  expect([await sent(), (await around.backend.requests(list)).length]).toEqual([3, 1])
})

test('another purchase, or another user’s, is never taken for it', async () => {
  await answer({ orderNo: '71', isPay: true })
  await place()
  await answer({ orderNo: '72', isPay: true })
  expect((await place(2)).orderNo).toBe('72')
  signInAs('13900000000')
  void storeUserId('13900000000')
  await answer({ orderNo: '73', isPay: true })
  expect((await place()).orderNo).toBe('73')
  expect(await around.backend.requests(list)).toEqual([])
})

test('nobody goes on with the order of a user who has signed out, but that user', async () => {
  void storeUserId('13800000000')
  await answer({ orderNo: '71', isPay: true }, { delay: 100 })
  const placing = place()
  await expect.poll(sent).toBe(1)
  void storeUserId('')
  await expect(placing).rejects.toThrow()
  void storeUserId('13800000000')
  await answerList({ orderNo: '71', originState: OrderStatus.awaitingPayment })
  expect((await place()).orderNo).toBe('71')
  expect(await sent()).toBe(1)
})

test('an order placed just before is never taken for one whose answer was lost', async () => {
  await answer({ orderNo: '71', isPay: true })
  await place()
  await answer(null, { body: undefined, drop: true })
  await expect(place(2)).rejects.toThrow()
  await answerList({ orderNo: '71', originState: OrderStatus.usable, createTime: now() })
  await answer({ orderNo: '72', isPay: true })
  expect(await place(2)).toMatchObject({ orderNo: '72', isPay: true })
})

test('where two purchases say the same, neither is taken for the other', async () => {
  const placeWith = (remarks: string) => place(1, 88, remarks)
  for (const remarks of ['送到前台', '放在门口']) {
    await answer(null, { body: undefined, drop: true })
    await expect(placeWith(remarks)).rejects.toThrow()
  }
  await answerList({ orderNo: '71', originState: OrderStatus.awaitingPayment, createTime: now() })
  await answer({ orderNo: '72', isPay: true })
  expect((await placeWith('放在门口')).orderNo).toBe('72')
  expect(await sent()).toBe(3)
})
