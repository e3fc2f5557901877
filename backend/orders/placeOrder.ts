import { couponsOf } from '../coupons/coupons.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { closeIfLate, newOrder, payOrder, type Order } from './order.ts'
import { ordersOf } from './orders.ts'

interface Purchase extends Pick<Order, 'type' | 'totalAmount' | 'details' | 'onPaid' | 'isRefundReviewed'> {
  /** The numbers of the coupons that lower the price. */
  coupons?: string[]
  /** Gives back what the feature has taken for the order: places, hours, stock. */
  giveBack?: () => void
}

/**
 * Places an order of any kind among the caller's: the newest in the list, with its own page, to be paid at the
 * cashier. One that costs nothing is paid at once.
 */
export function placeOrder(call: Call, { coupons = [], giveBack, ...purchase }: Purchase): Order {
  const user = signedIn(call)
  const spent = couponsOf(call.world, user).filter(({ orderNo }) => coupons.includes(orderNo))
  if (spent.length < coupons.length || spent.some(({ orderStatus }) => orderStatus !== 2)) {
    throw new Refusal(500, '优惠券不可用')
  }
  const reduction = spent.reduce((sum, { coupon }) => sum + coupon.reducePrice, 0)
  const discountAmount = Math.min(reduction, purchase.totalAmount)
  const order = newOrder({
    ...purchase,
    payAmount: Math.round((purchase.totalAmount - discountAmount) * 100) / 100,
    details: { ...purchase.details, discountAmount },
  })
  if (giveBack) order.returns.push(giveBack)
  for (const coupon of spent) {
    coupon.orderStatus = 5
    order.returns.push(() => (coupon.orderStatus = 2))
  }
  ordersOf(call.world, user).unshift(order)
  if (order.payAmount) setTimeout(() => closeIfLate(order), order.payBefore - Date.now()).unref()
  else payOrder(order, '无需支付')
  return order
}

/** What the app reads of a new order: whether there is something to pay, and under which number. */
export const answerTo = ({ orderNo, payTime }: Order) => ({ orderNo, isPay: !payTime })
