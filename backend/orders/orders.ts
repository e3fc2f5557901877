import type { User } from '../account/people.ts'
import { sampleOrders, timeText, type Order } from './orderSamples.ts'
import { pageOf, Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { eachInWorld, type World } from '../world.ts'

const ofUser = eachInWorld(sampleOrders)

/** The user's orders, the newest first. Those that nobody has paid in time have run out. */
export function ordersOf(world: World, user: User): Order[] {
  const orders = ofUser(world, user.userId)
  for (const order of orders) if (order.status === 1 && Date.now() > order.payBefore) order.status = 8
  return orders
}

/** By its number, or by its id, which some kinds are known by. */
export function findOrder(world: World, user: User, key: string) {
  const order = ordersOf(world, user).find(({ id, orderNo }) => id === key || orderNo === key)
  if (!order) throw new Refusal(500, '订单不存在')
  return order
}

export const secondsToPay = ({ status, payBefore }: Order) =>
  status === 1 ? Math.max(0, Math.ceil((payBefore - Date.now()) / 1000)) : 0

/** Takes the payment of an order that awaits it. */
export function payOrder(world: World, user: User, orderNo: string) {
  const order = findOrder(world, user, orderNo)
  if (order.status !== 1) throw new Refusal(500, order.payTime ? '订单已支付' : '订单已关闭')
  return Object.assign(order, { status: 2, payTime: timeText(Date.now()) })
}

/** The tabs of the order list, by an order's own state. */
const summaryStates: Record<number, number> = {
  1: 1,
  2: 2,
  3: 2,
  4: 2,
  10: 2,
  5: 5,
  9: 5,
  11: 5,
  6: 7,
  7: 7,
  14: 7,
}

/** What every kind's page shows, under the names that the kinds have for it. */
const infoOf = (order: Order) => ({
  ...order.details,
  id: order.id,
  orderNo: order.orderNo,
  orderStatus: order.status,
  createTime: order.createTime,
  totalAmount: order.totalAmount,
  payAmount: order.payAmount,
  realAmount: order.payAmount,
  payStatus: order.payTime ? 1 : 0,
  payTime: order.payTime,
  payMethodName: '微信支付',
  payModeStr: '微信支付',
})

const rowOf = (order: Order) => ({
  id: `row${order.id}`,
  orderId: order.id,
  orderNo: order.orderNo,
  orderType: order.type,
  originState: order.status,
  summaryState: summaryStates[order.status],
  snapshot: JSON.stringify(infoOf(order)),
})

const ticketNumbers = ({ orderNo, details }: Order) =>
  Array.from({ length: Number(details.count) }, (_, index) => `${orderNo}-${index + 1}`)

const find = (call: Call, key: string) => findOrder(call.world, signedIn(call), key)
const info = (call: Call) => infoOf(find(call, call.body.orderNo))

/** Brings an order from one of the given states into another. */
const move =
  (from: number[], to: number, refusal: string) =>
  (call: Call): void => {
    const order = find(call, call.body.orderNo ?? call.body.pOrderNo ?? call.body.id)
    if (!from.includes(order.status)) throw new Refusal(500, refusal)
    order.status = to
  }
const cancel = move([1], 0, '订单状态已变更，无法取消')
const refund = move([2], 6, '订单状态已变更，无法退款')

export const orderRoutes: Routes = {
  'POST /v1/totalOrder/list': (call) => {
    const { orderTypes, summaryState } = call.body.query as { orderTypes: number[]; summaryState: string }
    const orders = ordersOf(call.world, signedIn(call)).filter(
      ({ type, status }) =>
        orderTypes.includes(type) && (!summaryState || String(summaryStates[status]) === summaryState),
    )
    return pageOf(orders.map(rowOf), call.body)
  },
  'POST /v1/totalOrder/remove': (call) => {
    const orders = ordersOf(call.world, signedIn(call))
    orders.splice(orders.indexOf(find(call, call.body.orderNo)), 1)
  },

  'POST /v2/activity/order/info': info,
  'POST /v2/zone/order/info': (call) => infoOf(find(call, call.body.id)),
  'POST /v1/food/order/info': info,
  'POST /v2/shop/order/info': info,
  'POST /v2/rest/order/info': info,
  'POST /v1/fun/order/parent/info': (call) => {
    const order = find(call, call.body.pOrderNo)
    const orders = ticketNumbers(order).map((orderNo) => ({ orderNo }))
    return { ...infoOf(order), pOrderNo: order.orderNo, remainingTime: secondsToPay(order), orders }
  },

  'POST /v2/activity/order/cancel': cancel,
  'POST /v2/zone/order/cancelOrder': cancel,
  'POST /v1/food/order/cancel': cancel,
  'POST /v2/shop/order/cancel': cancel,
  'POST /v2/rest/order/cancel': cancel,
  'POST /v1/fun/order/cancel': cancel,

  'POST /v2/activity/order/refundApply': refund,
  'POST /v2/zone/order/refundApply': refund,
  'POST /v1/food/order/refund': refund,
  'POST /v2/shop/order/refundApply': refund,
  'POST /v2/rest/order/refund': refund,
  'POST /v1/fun/order/refund': refund,

  'POST /v2/shop/order/complete': move([4], 11, '订单状态已变更'),
}
