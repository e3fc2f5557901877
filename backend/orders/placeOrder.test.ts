/*
 * Tests the life of an order from placing to refund, cancellation or timeout, calling placeOrder
 * and the route handlers directly. The helpers share one world, one user and the places counter,
 * all rebuilt before each test. Time is faked, so deadlines and refunds run when a test advances
 * the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { findOrAdd } from '../account/people.ts'
import { couponsOf } from '../coupons/coupons.ts'
import type { Call } from '../routes.ts'
import { paymentRoutes } from '../wallet/payments.ts'
import { walletOf } from '../wallet/wallet.ts'
import { World } from '../world.ts'
import { orderRoutes } from './orders.ts'
import { orderResponse, placeOrder } from './placeOrder.ts'
import { take } from './takes.ts'

const minute = 60_000
let world: World
let places: { left: number }
const userId = '13800000000'

/**
 * The cast lets a handler run with just the fields given here. findOrAdd gets the same id each
 * time, so separate calls meet the same coupons and orders.
 */
const call = (body: object = {}) =>
  ({ world, user: findOrAdd(world, userId), body, origin: 'http://localhost' }) as unknown as Call

function joinActivity(totalAmount: number, coupons: string[] = []) {
  const takes = [take(places, 'left', 1)]
  return placeOrder(call(), { type: 1, totalAmount, coupons, details: { activityName: '陶艺' }, takes })
}
/**
 * Read afresh on each use, because its orderStatus changes as orders take it and give it back.
 */
const coupon = () => couponsOf(world, findOrAdd(world, userId))[0]
const list = (summaryState: string) =>
  orderRoutes['POST /v1/totalOrder/list'](call({ query: { orderTypes: [1], summaryState } })) as {
    list: { orderNo: string; originState: number; snapshot: string }[]
  }

beforeEach(() => {
  // Must come before any order is placed, or placeOrder would set its deadline on a real timer
  // that advanceTimersByTime can't reach.
  vi.useFakeTimers()
  world = new World(null as never)
  places = { left: 8 }
})
afterEach(() => void vi.useRealTimers())

test('lists a new order first, applies its coupon and refunds its payment to the card', () => {
  const order = joinActivity(76.5, [coupon().orderNo])
  expect(orderResponse(order)).toEqual({ orderNo: order.orderNo, isPay: true })
  expect(list('1').list[0]).toMatchObject({ orderNo: order.orderNo, originState: 1 })
  // The coupon takes off 20: 76.5 - 20 = 56.5. Its status 5 means used here; the next test expects
  // 2 once it is free again.
  expect([order.payAmount, coupon().orderStatus]).toEqual([56.5, 5])
  // The used coupon is still in the user's list, so the count check in placeOrder passes, and the
  // refusal comes while things are being taken.
  expect(() => joinActivity(76.5, [coupon().orderNo])).toThrow('优惠券不可用')

  const { card } = walletOf(world, { userId })
  const before = card.amount
  const payment = { orderNo: order.orderNo, payType: 4, cardNo: card.cardNo }
  paymentRoutes['POST /v2/pay/payment'](call(payment))
  const [paid] = list('2').list
  // Paying by card lowers the price again, from 56.5 to 53.68, while totalPrice keeps the amount
  // before all reductions.
  expect(paid).toMatchObject({ orderNo: order.orderNo, totalPrice: 76.5, payPrice: 53.68 })
  expect(JSON.parse(paid.snapshot)).toMatchObject({ payMethodName: '会员卡支付', payAmount: 53.68 })
  expect(card.amount).toBeCloseTo(before - 53.68)
  orderRoutes['POST /v2/activity/order/refundApply'](call({ orderNo: order.orderNo }))
  // The refund is settled by a timer, not by the request, so the status and the balance are
  // checked a minute later.
  vi.advanceTimersByTime(minute)
  expect(order.status).toBe(7)
  expect(card.amount).toBe(before)
})

test.each([
  ['cancelled', 0, (orderNo: string) => orderRoutes['POST /v2/activity/order/cancel'](call({ orderNo }))],
  ['not paid in time', 8, () => vi.advanceTimersByTime(15 * minute)],
])('frees the place and the coupon of an order that is %s', (_, status, end) => {
  const order = joinActivity(76, [coupon().orderNo])
  end(order.orderNo)
  expect([order.status, places.left, coupon().orderStatus]).toEqual([status, 8, 2])
  // Passes the payment deadline of the cancelled order too. If its timer gave the place back a
  // second time, places.left would be 9.
  vi.advanceTimersByTime(20 * minute)
  expect([order.status, places.left]).toEqual([status, 8])
})

test('pays an order without a price at once, and calls onPaid', () => {
  const onPaid = vi.fn()
  const order = placeOrder(call(), { type: 1, totalAmount: 0, details: {}, onPaid })
  expect([orderResponse(order).isPay, order.status, onPaid.mock.calls.length]).toEqual([false, 2, 1])
})
