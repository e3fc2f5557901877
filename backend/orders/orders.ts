/*
 * Keeps the orders of each user and serves the routes that list, show, cancel, refund, complete
 * and remove them. Requests reach the orders through `ordersOf`, which first closes those not paid
 * in time, so the handlers decide on an up-to-date status. The status changes themselves are
 * mostly left to order.ts, which also gives back what an order had reserved.
 */
import { isKnown, type User } from '../account/people.ts'
import { pageOf, Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { eachInWorld, type World } from '../world.ts'
import { askForRefund, callOff, closeIfLate, secondsToPay, type Order } from './order.ts'
import { sampleOrders } from './orderSamples.ts'

/**
 * Known users start with the sample orders, others with an empty list.
 */
const ofUser = eachInWorld((userId, world) => (isKnown(userId) ? sampleOrders(userId, world) : []))

/** Newest first. */
export function ordersOf(world: World, user: User): Order[] {
  const orders = ofUser(world, user.userId)
  // Closing late orders on each read returns their stock and coupons before a caller looks at the
  // status.
  orders.forEach(closeIfLate)
  // This is the stored array, not a copy: `shareOrder` and the remove route change it in place.
  return orders
}

/** `key` is an order number or an id. */
export function findOrder(world: World, user: User, key: string) {
  const order = ordersOf(world, user).find(({ id, orderNo }) => id === key || orderNo === key)
  if (!order) throw new Refusal(500, '订单不存在')
  return order
}

/**
 * Puts the same order object into the list of another user, so both see later changes of its
 * status. Sharing twice has no effect.
 */
export function shareOrder(world: World, user: User, order: Order) {
  const orders = ordersOf(world, user)
  if (!orders.includes(order)) orders.unshift(order)
}

/** Tabs of the order list, keyed by order status. */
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

/** The kinds of orders have different names for some common fields. */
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
  payMethodName: order.payMethodName,
  payModeStr: order.payMethodName,
})

interface Goods {
  productId: string
  skuId: string
}
/**
 * Kinds without a product list yield an empty one, so `rowOf` works for all of them.
 */
const goodsOf = ({ details }: Order) => (details.productOrderList ?? []) as Goods[]

/**
 * `summaryState` stays undefined for cancelled and expired orders, which therefore appear only
 * when no tab is chosen. `snapshot` is JSON text that the client has to parse.
 */
const rowOf = (order: Order) => ({
  id: `row${order.id}`,
  orderId: order.id,
  orderNo: order.orderNo,
  orderType: order.type,
  originState: order.status,
  createTime: order.createTime,
  summaryState: summaryStates[order.status],
  totalPrice: order.totalAmount,
  payPrice: order.payAmount,
  productIds: goodsOf(order).map(({ productId }) => productId),
  skuIds: goodsOf(order).map(({ skuId }) => skuId),
  snapshot: JSON.stringify(infoOf(order)),
})

/**
 * An order for 3 tickets gets the suffixes -1, -2 and -3. `isUsable` in codes.ts splits the number
 * at this dash.
 */
const ticketNumbers = ({ orderNo, details }: Order) =>
  Array.from({ length: Number(details.count) }, (_, index) => `${orderNo}-${index + 1}`)

const find = (call: Call, key: string) => findOrder(call.world, signedIn(call), key)
const info = (call: Call) => infoOf(find(call, call.body.orderNo))

/**
 * Builds a handler that changes an order only if it is in the expected state. As the lookup closes
 * late orders, cancelling one after its time is refused.
 */
const act =
  (state: number, change: (order: Order) => void, refusal: string) =>
  (call: Call): void => {
    // The routes name the order differently, so the first field present is used.
    const order = find(call, call.body.orderNo ?? call.body.pOrderNo ?? call.body.id)
    if (order.status !== state) throw new Refusal(500, refusal)
    change(order)
  }
const cancel = act(1, (order) => callOff(order, 0), '订单状态已变更，无法取消')
/**
 * Only paid orders that haven't been used qualify. Asking sets status 6, so a second request is
 * refused.
 */
const refundWith = (ask: (order: Order) => void) => act(2, ask, '订单状态已变更，无法退款')
const refund = refundWith(askForRefund)

const day = 24 * 60 * 60_000
const refundHours = refundWith((order) => {
  const [first] = order.details.showSessionNameList as string[]
  // Cuts "2027-01-16 09:00-10:00" down to "2027-01-16 09:00", since a date can't be read from the
  // whole range.
  const start = new Date(first.slice(0, '2027-01-16 09:00'.length))
  // Exactly 24 hours before the start is still accepted, 23 hours is not.
  if (start.getTime() - Date.now() < day) throw new Refusal(500, '开始前二十四小时内不予退款')
  askForRefund(order)
})

export const orderRoutes: Routes = {
  'POST /v1/totalOrder/list': (call) => {
    const { orderTypes, summaryState } = call.body.query as { orderTypes: number[]; summaryState: string }
    // Without a `summaryState` the orders of all states pass, provided that their type is asked
    // for.
    const orders = ordersOf(call.world, signedIn(call)).filter(
      ({ type, status }) =>
        orderTypes.includes(type) && (!summaryState || String(summaryStates[status]) === summaryState),
    )
    return pageOf(orders.map(rowOf), call.body)
  },
  'POST /v1/totalOrder/remove': (call) => {
    const orders = ordersOf(call.world, signedIn(call))
    // `find` throws for an unknown number, so `indexOf` can't yield -1, with which `splice` would
    // remove the last order.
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
    // `remainingTime` is 0 unless the order is still waiting for its payment.
    return { ...infoOf(order), pOrderNo: order.orderNo, remainingTime: secondsToPay(order), orders }
  },

  'POST /v2/activity/order/cancel': cancel,
  'POST /v2/zone/order/cancelOrder': cancel,
  'POST /v1/food/order/cancel': cancel,
  'POST /v2/shop/order/cancel': cancel,
  'POST /v2/rest/order/cancel': cancel,
  'POST /v1/fun/order/cancel': cancel,

  'POST /v2/activity/order/refundApply': refund,
  'POST /v2/zone/order/refundApply': refundHours,
  'POST /v1/food/order/refund': refund,
  'POST /v2/shop/order/refundApply': refund,
  'POST /v2/rest/order/refund': refund,
  'POST /v1/fun/order/refund': refund,

  'POST /v2/shop/order/complete': act(4, (order) => void (order.status = 11), '订单状态已变更'),
}
