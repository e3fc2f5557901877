/*
 * Tests the checkout of set meals and vouchers, from loading the item to the page that follows the
 * order. `open` attaches a controller to a page and loads it, and `priced` waits until the coupon
 * picker has finished computing. `submit` sends nothing while the picker computes, so a test that
 * orders a set meal has to wait with `priced` first. Vouchers don't involve the picker and can be
 * ordered at once.
 */
import { expect, test } from 'vitest'
import { attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { useBackend } from '@/net/testBackend'
import { RestaurantOrderConfirmController } from './RestaurantOrderConfirmController'

const around = useBackend()
useTestPages('/paymentPage', '/myOrder', '/myCouponList')
const packageOrder = '/v2/rest/order/createOrder'
const voucherOrder = '/v2/coupon/order/createOrder'

const open = async (type: string, id: string) => {
  const input = { type, id }
  const checkout = attachToPage(new RestaurantOrderConfirmController(), input, '/restaurantOrderConfirm')
  await checkout.loadAndMarkCompleted()
  return checkout
}
const priced = (checkout: RestaurantOrderConfirmController) =>
  expect.poll(() => checkout.coupons.isComputing).toBe(false)

test('shows the price of a set meal and orders it with the selected coupon', async () => {
  const checkout = await open('package', '902')
  expect([checkout.amount, checkout.payableAmount]).toEqual(['99.9', '99.9'])
  await priced(checkout)
  const coupon = checkout.coupons.usableCoupons[1]
  await checkout.coupons.select(coupon)
  // The coupon takes off 10.5: 99.9 − 10.5 = 89.4.
  expect(checkout.payableAmount).toBe('89.4')
  // No coupon is passed along with the new count, so the selection is dropped and the full 3 ×
  // 99.9 = 299.7 is payable until the coupon is selected again.
  checkout.setCount(3)
  expect([checkout.amount, checkout.payableAmount]).toEqual(['299.7', '299.7'])

  await checkout.submit()
  // The new count has started a computation that is still running, so this first `submit` must not
  // send an order.
  expect(await around.backend.requests(packageOrder)).toEqual([])
  await priced(checkout)
  await checkout.coupons.select(coupon)
  checkout.remark = '靠窗'
  await checkout.submit()
  const [{ body }] = await around.backend.requests(packageOrder)
  expect(body).toEqual({ packageId: '902', count: '3', userMemo: '靠窗', couponOrderNos: [coupon.orderNo] })
  expect(pages.current).toMatchObject({ path: '/paymentPage', input: { nextRoute: '/myOrder' } })
})

test('keeps the coupon after a refused order', async () => {
  const checkout = await open('package', '902')
  await priced(checkout)
  await checkout.coupons.select(checkout.coupons.usableCoupons[1])
  const computed = async () => (await around.backend.requests('/v2/coupon/order/system/compute')).length
  // Counted before the refused order, so that the computation which follows the refusal can be
  // told from the earlier ones.
  const before = await computed()
  await around.backend.answer({ path: packageOrder, body: { code: 500, message: '系统繁忙' } })
  await expect(checkout.submit()).rejects.toThrow('系统繁忙')
  // Without this wait, `priced` could return before the new computation starts, and the last check
  // would see the old amount.
  await expect.poll(computed).toBeGreaterThan(before)
  await priced(checkout)
  expect(checkout.payableAmount).toBe('89.4')
})

test('shows the full price if the reduction can’t be computed', async () => {
  await around.backend.answer({ path: '/v2/coupon/order/system/compute', status: 500 })
  const checkout = await open('package', '901')
  await priced(checkout)
  // 268 is the price of the meal itself: the failed computation ends the waiting and takes nothing
  // off.
  expect(checkout.payableAmount).toBe('268')
})

test('orders vouchers without a coupon and opens the user’s coupons', async () => {
  const checkout = await open('coupon', '503')
  checkout.setCount(3)
  // One voucher costs 19.9, and 3 × 19.9 = 59.7.
  expect(checkout.payableAmount).toBe('59.7')
  await checkout.submit()
  expect((await around.backend.requests(voucherOrder))[0].body).toEqual({
    couponId: '503',
    buyCount: '3',
    userMemo: '',
  })
  expect(pages.current).toMatchObject({ path: '/paymentPage', input: { nextRoute: '/myCouponList' } })
  // A voucher has no restaurant whose coupons apply, so no reduction may be requested.
  expect(await around.backend.requests('/v2/coupon/order/system/compute')).toEqual([])
})

test('opens the cashier unless the response says that nothing is to be paid', async () => {
  // This answer has no `isPay`, which must count as an order still to be paid.
  await around.backend.answer({ path: packageOrder, body: { code: 200, data: { orderNo: '7' } } })
  const meal = await open('package', '901')
  await priced(meal)
  await meal.submit()
  expect(pages.current?.path).toBe('/paymentPage')

  const voucher = await open('coupon', '502')
  await voucher.submit()
  // Here the cashier is skipped: the user's coupons open directly, and the checkout page is
  // closed.
  expect(pages.current?.path).toBe('/myCouponList')
  expect(voucher.page.isOpen).toBe(false)
})

test('doesn’t open the cashier after the user has left the page', async () => {
  const meal = await open('package', '901')
  await priced(meal)
  // The delay leaves time to close the page while the order is under way. The poll below makes
  // sure that the request was sent before that.
  await around.backend.answer({ path: packageOrder, delay: 200 })
  const paying = meal.submit()
  await expect.poll(() => around.backend.requests(packageOrder)).toHaveLength(1)
  meal.page.close()
  // Holds the page that is current once the checkout is closed; the late answer must not change
  // it.
  const { current } = pages
  await paying
  expect(pages.current).toBe(current)
})

test('fails to load a voucher without a price', async () => {
  // The answer lacks the required price, so reading it fails and the load with it.
  await around.backend.answer({ path: '/v2/coupon/info', body: { code: 200, data: { id: '501' } } })
  expect((await open('coupon', '501')).loadingStatus).toBe(QVLoadingStatus.failed)
})
