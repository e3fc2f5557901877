/*
 * Turns a purchase into an order: finds the coupons, works out the price, reserves what is needed
 * and lists the order. An order with something to pay then waits for payment until its deadline;
 * one that costs nothing is paid at once.
 */
import { couponsOf, spend } from '../coupons/coupons.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { closeIfLate, newOrder, payOrder, type Order } from './order.ts'
import { ordersOf } from './orders.ts'
import { takeAll, type Take } from './takes.ts'

interface Purchase extends Pick<Order, 'type' | 'totalAmount' | 'details' | 'onPaid' | 'isRefundReviewed'> {
  /** Order numbers of the coupons to use. */
  coupons?: string[]
  /** Places and stock to reserve. They are taken last, so that a refused order takes nothing. */
  takes?: Take[]
}

export function placeOrder(call: Call, { coupons = [], takes = [], ...purchase }: Purchase): Order {
  const user = signedIn(call)
  // Searches the user's own coupons only. An unknown number, or the same number sent twice, leaves
  // fewer matches than numbers and is refused below.
  const spent = couponsOf(call.world, user).filter(({ orderNo }) => coupons.includes(orderNo))
  if (spent.length < coupons.length) throw new Refusal(500, '优惠券不可用')
  const reduction = spent.reduce((sum, { coupon }) => sum + coupon.reducePrice, 0)
  // Keeps the price from going below zero: a coupon of 20 on a total of 15 takes off 15.
  const discountAmount = Math.min(reduction, purchase.totalAmount)
  const [discount] = spent
  // takeAll runs while the argument is built, so a refusal there leaves no order behind.
  const order = newOrder({
    ...purchase,
    payAmount: Math.round((purchase.totalAmount - discountAmount) * 100) / 100,
    details: {
      ...purchase.details,
      discountAmount,
      discountId: discount?.orderNo,
      discountName: discount?.couponTitle,
    },
    returns: takeAll([...spent.map(spend), ...takes]),
  })
  ordersOf(call.world, user).unshift(order)
  // unref lets the process exit while orders still wait for payment.
  if (order.payAmount) setTimeout(() => closeIfLate(order), order.payBefore - Date.now()).unref()
  else payOrder(order, '无需支付')
  return order
}

/**
 * isPay tells the client that payment is still due, so it is false for an order paid at once.
 */
export const orderResponse = ({ orderNo, payTime }: Order) => ({ orderNo, isPay: !payTime })
