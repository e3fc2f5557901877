/*
 * Follows a sign-up for an activity from the choice of session, ticket and people to the order
 * request, against a test backend. Each test starts with activity 2 loaded, which selects its
 * first session and first ticket. Coupons are computed in the background after each such choice,
 * so tests that select a coupon or order a paid ticket first wait with `priced`.
 */
import { beforeEach, expect, test } from 'vitest'
import { pages } from '@/framework/navigation/pageStack'
import { attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { toasts } from '@/framework/overlays/testToasts'
import { CourseCheckoutController } from './CourseCheckoutController'

const around = useBackend()
useTestPages('/paymentPage', '/myOrder')
const ticketsPath = '/v2/activity/ticket/listBySessionId'
const orderPath = '/v2/activity/order/createOrder'

/** Activity 2 has two sessions, each with tickets at 19.9, sold-out ones, and tickets at 59. */
let checkout: CourseCheckoutController
const open = async (id = '2') => {
  checkout = attachToPage(new CourseCheckoutController(), { id }, '/courseCheckout')
  await checkout.loadAndMarkCompleted()
}
/**
 * Polls, because neither selectTicket nor setPeopleCount returns a promise to wait for.
 */
const priced = () => expect.poll(() => checkout.coupons.isComputing).toBe(false)
beforeEach(() => open())

test('adds up the prices exactly and orders the tickets with the selected coupon', async () => {
  checkout.setPeopleCount(3)
  // Plain numbers would give 59.699999999999996 for 3 × 19.9. The order isn't ready yet, as the
  // coupons are still being computed.
  expect([checkout.orderTotal, checkout.amountToPay, checkout.isReady]).toEqual(['59.7', '59.7', false])
  await priced()
  const coupon = checkout.coupons.usableCoupons[1]
  await checkout.coupons.select(coupon)
  // The coupon takes 10.5 off, and the total before it stays as it was.
  expect([checkout.orderTotal, checkout.amountToPay]).toEqual(['59.7', '49.2'])

  await checkout.createOrder()
  const [{ body }] = await around.backend.requests(orderPath)
  expect(body).toEqual({
    activityId: '2',
    sessionId: '2-1',
    ticketId: '2-1-1',
    peoples: 3,
    couponOrderNos: [coupon.orderNo],
  })
  expect(pages.current).toMatchObject({ path: '/paymentPage', input: { nextRoute: '/myOrder' } })
})

test('deselects the coupon when the number of people changes', async () => {
  await priced()
  await checkout.coupons.select(checkout.coupons.usableCoupons[1])
  checkout.setPeopleCount(2)
  // 2 × 19.9 without any reduction, although a coupon was selected a line earlier.
  expect(checkout.amountToPay).toBe('39.8')
  await priced()
  await checkout.createOrder()
  // Without a coupon the field must be missing, not empty.
  expect((await around.backend.requests(orderPath))[0].body).not.toHaveProperty('couponOrderNos')
})

test('ignores tickets of another session that load late', async () => {
  const [first, second] = checkout.sessions
  // Delays the second session's tickets so that they arrive after those of the first, which is
  // selected next.
  await around.backend.answer({ path: ticketsPath, delay: 100 })
  void checkout.selectSession(second)
  // Looks while the request is still running: the previous session's tickets must be gone by then,
  // and with no ticket the amount is 0.
  expect([checkout.tickets, checkout.selectedTicket, checkout.amountToPay]).toEqual([null, null, '0'])
  await checkout.selectSession(first)
  // Waits for the late answer, which could otherwise arrive after the check and go unnoticed.
  await around.backend.idle()
  expect(checkout.selectedTicket?.id).toBe('2-1-1')
})

test('reports tickets that failed to load and loads them again', async () => {
  const [, second] = checkout.sessions
  await around.backend.answer({ path: ticketsPath, status: 500 })
  await expect(checkout.selectSession(second)).rejects.toThrow()
  expect([checkout.isReady, checkout.haveTicketsFailed]).toEqual([false, true])
  // The failed session is still selected, so a reload asks for its tickets and takes the first
  // one.
  await checkout.loadAndMarkCompleted()
  expect([checkout.selectedTicket?.id, checkout.haveTicketsFailed]).toEqual(['2-2-1', false])
})

test('keeps the selection when reloading, and doesn’t select sold-out tickets', async () => {
  await checkout.selectSession(checkout.sessions[1])
  checkout.selectTicket(checkout.tickets![2])
  checkout.setPeopleCount(2)
  await checkout.loadAndMarkCompleted()
  expect([checkout.selectedSession?.sessionId, checkout.selectedTicket?.id]).toEqual(['2-2', '2-2-3'])
  // The third ticket costs 59, so two people pay 118. That also shows that the count survived the
  // reload.
  expect(checkout.orderTotal).toBe('118')
  checkout.selectTicket(checkout.tickets![1])
  // The second ticket is sold out. Choosing it leaves nothing selected instead of keeping the
  // previous ticket.
  expect(checkout.selectedTicket).toBeNull()
})

test('keeps the coupon after a refused order', async () => {
  checkout.setPeopleCount(3)
  await priced()
  await checkout.coupons.select(checkout.coupons.usableCoupons[1])
  const computed = async () => (await around.backend.requests('/v2/coupon/order/system/compute')).length
  const before = await computed()
  await around.backend.answer({ path: orderPath, body: { code: 500, message: '系统繁忙' } })
  await expect(checkout.createOrder()).rejects.toThrow('系统繁忙')
  // A refused order leads to a reload that computes the coupons again. Waiting for that request
  // first makes sure that the amount below is the new one.
  await expect.poll(computed).toBeGreaterThan(before)
  await priced()
  expect([checkout.peopleCount, checkout.amountToPay]).toEqual([3, '49.2'])
})

test('reloads the tickets after the server has refused the order', async () => {
  await priced()
  // Only the first ticket, the selected one, is sold out now.
  const tickets = checkout.tickets!.map((ticket, index) => (index ? ticket : { ...ticket, inventory: 0 }))
  await around.backend.answer({ path: orderPath, body: { code: 500, message: '余票不足' } })
  await around.backend.answer({ path: ticketsPath, body: { code: 200, data: tickets } })
  await expect(checkout.createOrder()).rejects.toThrow('余票不足')
  // The reload goes on after createOrder has rejected, so the result has to be polled.
  await expect.poll(() => checkout.selectedTicket).toBeNull()
})

test('deselects a session that no longer exists', async () => {
  await priced()
  await around.backend.answer({
    path: '/v2/activity/session/listByActivityId',
    body: { code: 200, data: [] },
  })
  await checkout.loadAndMarkCompleted()
  // Without any session there is nothing to load tickets for, and the old selection must not stay
  // orderable.
  expect([checkout.tickets, checkout.isReady]).toEqual([null, false])
})

test('signs up for voluntary work without coupons or payment', async () => {
  await open('4')
  // Activity 2 has asked for coupons before this test, so the number is compared with an earlier
  // one, not with zero.
  const asked = (await around.backend.requests('/v2/coupon/order/system/compute')).length
  // The price stands for 2.5 hours here. The order is ready at once because no coupons are
  // computed.
  expect([checkout.amountToPay, checkout.isReady]).toEqual(['2.5', true])
  await checkout.createOrder()
  expect(pages.current?.path).toBe('/myOrder')
  expect(toasts.at(-1)).toBe('支付成功')
  expect(await around.backend.requests('/v2/coupon/order/system/compute')).toHaveLength(asked)
})
