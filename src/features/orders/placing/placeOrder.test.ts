import { expect, test } from 'vitest'
import { answerQuestion, useTestPages } from '@/framework/controllers/testPages'
import { apiPost } from '@/net/apiClient'
import { useBackend } from '@/net/testBackend'
import { OrderStatus } from '../orderStatus'
import { OrderType } from '../orderTypes'
import { placeOrder } from './placeOrder'
import { toasts } from '@/framework/overlays/testToasts'

const around = useBackend()
useTestPages()
const path = '/v2/somewhere/createOrder'
const listPath = '/v1/totalOrder/list'

/** Each test buys another ticket, because requests without a response are remembered. */
let ticketId = 0
const place = (count = 1, amount = 88) => {
  const content = { ticketId, count, remarks: '' }
  return placeOrder({ orderType: OrderType.scenic, body: content, content, amount }, (data) =>
    apiPost(path, { data }),
  )
}
const answer = (data: unknown, more = {}) =>
  around.backend.answer({ path, body: { code: 200, data }, ...more })
const loseResponse = () => around.backend.answer({ path, drop: true })
const sent = async () => (await around.backend.requests(path)).length

const chinaTime = (ago = 0) =>
  new Date(Date.now() + 8 * 60 * 60 * 1000 - ago).toISOString().slice(0, 19).replace('T', ' ')
/** By default the list has one unpaid order for one ticket, created after the tap. */
function answerList({
  originState = OrderStatus.awaitingPayment as number,
  createTime = chinaTime(-2000),
  count = 1,
}) {
  const snapshot = { ticketId, count, remarks: null }
  const list = [{ orderNo: 71, orderType: OrderType.scenic, originState, createTime, snapshot }]
  return around.backend.answer({ path: listPath, body: { code: 200, data: { list } } })
}

test('finds the order after a lost response, and shows no error', async () => {
  ticketId++
  await loseResponse()
  await answerList({})
  expect(await place()).toEqual({ orderNo: '71', isPay: true, amount: 88 })
  expect([await sent(), toasts]).toEqual([1, []])
})

test.each([
  ['for another count', { count: 2 }],
  ['from before the tap', { createTime: chinaTime(60_000) }],
  ['that was paid already', { originState: OrderStatus.usable }],
])('fails if the list has only an order %s, and sends the next request', async (_, other) => {
  ticketId++
  await loseResponse()
  await answerList(other)
  await expect(place()).rejects.toThrow()
  await answerList(other)
  await answer({ orderNo: '72', isPay: true })
  expect((await place()).orderNo).toBe('72')
})

test('finds a free order that needs no payment', async () => {
  ticketId++
  await loseResponse()
  await answerList({ originState: OrderStatus.usable })
  expect(await place(1, 0)).toEqual({ orderNo: '71', isPay: false, amount: 0 })
})

test('says that a free order has arrived, and places another one only on request', async () => {
  ticketId++
  const free = { originState: OrderStatus.usable }
  await loseResponse()
  await around.backend.answer({ path: listPath, status: 500 })
  await expect(place(1, 0)).rejects.toThrow()
  await answerList(free)
  const placed = place(1, 0)
  expect(await answerQuestion('知道了')).toBe('上次的订单已提交')
  expect([(await placed).orderNo, await sent()]).toEqual(['71', 1])
})

test('requests no list unless a response is lost, and sends one request for two taps', async () => {
  ticketId++
  await around.backend.answer({ path: listPath, status: 500 })
  await answer({ orderNo: 71, isPay: true }, { delay: 50 })
  const [first, second] = await Promise.all([place(), place()])
  expect([first.orderNo, second]).toEqual(['71', first])
  await answer({ orderNo: 72, isPay: true })
  expect((await place()).orderNo).toBe('72')
  expect([await sent(), await around.backend.requests(listPath)]).toEqual([2, []])
})
