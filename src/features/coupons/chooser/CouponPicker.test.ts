import { reactive } from 'vue'
import { beforeEach, expect, test } from 'vitest'
import { useBackend } from '@/net/testBackend'
import { CouponPicker } from './CouponPicker'
import { CouponBizType } from './usableCoupons'

const usablePath = '/v2/coupon/order/system/waitUseList'
const computePath = '/v2/coupon/order/system/compute'

const around = useBackend()
let picker: CouponPicker
beforeEach(() => {
  picker = reactive(new CouponPicker(CouponBizType.activity)) as CouponPicker
})

test('limits the reduction from the server to the total', async () => {
  await picker.setProducts(['7'], 18)
  expect(picker.maxReduction).toBe(25)
  const [twenty, ten] = picker.usableCoupons

  await picker.select(ten)
  expect([picker.orderFields, picker.payableOf(18)]).toEqual([{ couponOrderNos: [ten.orderNo] }, '7.5'])
  await picker.select(twenty)
  expect([picker.orderFields, picker.payableOf(18)]).toEqual([{ couponOrderNos: [twenty.orderNo] }, '0'])

  const { body } = (await around.backend.requests(computePath)).at(-1)!
  expect(body).toEqual({ products: { 1: ['7'] }, totalPrice: 18, couponOrderNums: [twenty.orderNo] })
})

test('drops the selected coupon and late responses when the purchase changes', async () => {
  await picker.setProducts(['7'], 50)
  await around.backend.answer({ path: computePath, delay: 300 })
  const late = picker.select(picker.usableCoupons[0])
  await expect.poll(() => around.backend.requests(computePath)).toHaveLength(2)
  const next = picker.setProducts(['7'], 100)
  expect([picker.selected, picker.isLoadingCoupons]).toEqual([null, true])
  expect([picker.orderFields, picker.payableOf(100)]).toEqual([{}, '100'])

  // Selecting none meanwhile doesn't discard the new coupons.
  const none = picker.select(null)
  await Promise.all([late, next, none])
  expect([picker.selected, picker.reduction, picker.usableCoupons.length]).toEqual([null, 0, 6])
})

test('keeps the given coupon for another total as long as it is usable', async () => {
  await picker.setProducts(['7'], 50)
  const [twenty, ten] = picker.usableCoupons
  await picker.select(twenty)
  await picker.setProducts(['7'], 18, picker.selected)
  expect([picker.selected?.orderNo, picker.reduction]).toEqual([twenty.orderNo, 18])

  const data = { selected: [ten], maxReducePrice: 10.5 }
  await around.backend.answer({ path: usablePath, body: { code: 200, data } })
  await picker.setProducts(['7'], 18, picker.selected)
  expect([picker.selected, picker.reduction]).toEqual([null, 0])
})

test('changes the coupon and its reduction together, once the reduction is computed', async () => {
  await picker.setProducts(['7'], 50)
  const [twenty, ten] = picker.usableCoupons
  await picker.select(ten)
  const choosing = picker.select(twenty)
  expect([picker.selected, picker.reduction, picker.isComputing]).toEqual([ten, 10.5, true])
  await choosing
  expect([picker.selected, picker.reduction, picker.isComputing]).toEqual([twenty, 20, false])
})

test.each([
  ['a refusal', { status: 500 }],
  ['an unreadable response', { body: { code: 200, data: [] } }],
])('keeps the selected coupon after %s', async (_what, response) => {
  await picker.setProducts(['7'], 50)
  const [, ten, other] = picker.usableCoupons
  await picker.select(ten)
  await around.backend.answer({ path: computePath, ...response })
  await picker.select(other)
  expect([picker.selected, picker.reduction, picker.isComputing]).toEqual([ten, 10.5, false])
  await around.backend.answer({ path: usablePath, ...response })
  await picker.setProducts(['7'], 60)
  expect([picker.selected, picker.usableCoupons.length, picker.isLoadingCoupons]).toEqual([null, 6, false])
})

test('neither offers nor uses up a coupon that takes nothing off', async () => {
  await picker.setProducts(['7'], 50)
  const [coupon] = picker.usableCoupons
  await around.backend.answer({ path: computePath, body: { code: 200, data: { couponReducePrice: 0 } } })
  await picker.select(coupon)
  expect(picker.orderFields).toEqual({})
  await picker.setProducts(['7'], 0)
  expect(picker.usableCoupons).toEqual([])
})
