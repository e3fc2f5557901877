import { expect, test } from 'vitest'
import { answerQuestion, useTestPages } from '@/framework/controllers/testPages'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { cancelOrder, confirmReceipt, deleteOrder, refundOrder } from './orderActions'
import { OrderStatus } from './orderStatus'
import { sampleOrder } from './testOrders'

const around = useBackend()
useTestPages()

const requests = async () =>
  (await around.backend.requests()).map(({ path, body }) => `${path} ${JSON.stringify(body)}`)

test.each([
  [1, '/v2/activity/order/cancel {"orderNo":"202612010100000001"}'],
  [3, '/v2/shop/order/cancel {"orderNo":"202612010300000001"}'],
  [9, '/v2/rest/order/cancel {"orderNo":"202612010900000001"}'],
  [17, '/v1/fun/order/cancel {"pOrderNo":"202612011700000001"}'],
  [30, '/v2/zone/order/cancelOrder {"orderNo":"202612013000000001"}'],
  [71, '/v1/food/order/cancel {"id":"711"}'],
  [72, '/v1/food/order/cancel {"id":"721"}'],
])('cancels an order of type %i by %s, and only once', async (type, request) => {
  const cancelled = cancelOrder(sampleOrder(type, 1))
  expect(await cancelOrder(sampleOrder(type, 1))).toBe(false)
  await answerQuestion(true)
  expect(await cancelled).toBe(true)
  expect(await requests()).toEqual([request])
})

test.each([
  [1, 2, '/v2/activity/order/refundApply {"orderNo":"202612010100000002","refundRemark":""}'],
  [3, 4, '/v2/shop/order/refundApply {"orderNo":"202612010300000004"}'],
  [9, 2, '/v2/rest/order/refund {"orderNo":"202612010900000002"}'],
  [17, 2, '/v1/fun/order/refund {"pOrderNo":"202612011700000002"}'],
  [30, 2, '/v2/zone/order/refundApply {"orderNo":"202612013000000002","refundRemark":""}'],
  [71, 3, '/v1/food/order/refund {"id":"713"}'],
])('refunds an order of type %i by %s', async (type, number, request) => {
  const refunded = refundOrder(sampleOrder(type, number))
  await answerQuestion(true)
  expect(await refunded).toBe(true)
  expect(await requests()).toEqual([request])
})

test('sends nothing if the dialog is dismissed, the number is missing or the type has no such action', async () => {
  for (const answer of [false, undefined]) {
    const deleted = deleteOrder('1')
    await answerQuestion(answer)
    expect(await deleted).toBe(false)
  }
  expect(await refundOrder({ orderType: 13, orderNo: '1', orderId: '1' })).toBe(false)
  expect(await cancelOrder({ orderType: 71, orderNo: '1', orderId: null })).toBe(false)
  expect(toasts.at(-1)).toBe('orderNo为空')
  expect(await requests()).toEqual([])
})

const cancel = () => cancelOrder(sampleOrder(3, 1))
const refund = () => refundOrder(sampleOrder(1, 2))
const receive = () => confirmReceipt(sampleOrder(3, 2).orderNo)
test.each([
  ['a cancellation', cancel, '/v2/shop/order/cancel'],
  ['a refund', refund, '/v2/activity/order/refundApply'],
  ['a refund that was granted at once', refund, '/v2/activity/order/refundApply', OrderStatus.refunded],
  ['a receipt', receive, '/v2/shop/order/complete'],
  [
    'a dine-in cancellation',
    () => cancelOrder({ ...sampleOrder(72, 1), orderType: 71 }),
    '/v1/food/order/cancel',
  ],
])('reports %s as done although the response is lost', async (_, act, path, originState?: number) => {
  await around.backend.answer({ path, drop: 'answer' })
  if (originState) {
    const data = { list: [{ ...sampleOrder(1, 2), originState }] }
    await around.backend.answer({ path: '/v1/totalOrder/list', body: { code: 200, data } })
  }
  const done = act()
  if (act !== receive) await answerQuestion(true)
  expect([await done, toasts]).toEqual([true, []])
  expect((await requests()).filter((request) => request.startsWith(path))).toHaveLength(1)
})

test('shows a refusal and allows another action', async () => {
  const paid = sampleOrder(1, 2)
  const cancelled = cancelOrder(paid)
  await answerQuestion(true)
  expect(await cancelled).toBe(false)
  expect(toasts.at(-1)).toBe('订单状态已变更，无法取消')
  const refunded = refundOrder(paid)
  await answerQuestion(true)
  expect(await refunded).toBe(true)
})

test('deletes an order although the first response is lost, or the server no longer knows it', async () => {
  const { orderNo } = sampleOrder(1, 3)
  const path = '/v1/totalOrder/remove'
  const remove = async () => {
    const deleted = deleteOrder(orderNo)
    await answerQuestion(true)
    return deleted
  }
  await around.backend.answer({ path, body: { code: 500, message: '系统繁忙' } })
  expect(await remove()).toBe(false)
  await around.backend.answer({ path, drop: 'answer' })
  expect(await remove()).toBe(true)
  expect(await remove()).toBe(true)
})
