/*
 * Follows a voucher for one restaurant from purchase to use, through the same routes that a client
 * calls. It checks where the voucher is offered, how often it can be spent, and that cancelling an
 * order gives a use back.
 */
import { expect, test } from 'vitest'
import { useSampleWorld } from '../testWorld.ts'

const as = useSampleWorld()
/**
 * The keys under which waitUseList expects the products of each kind.
 */
const [sight, restaurant] = [2, 5]

test('accepts each bought voucher once, and only where it was sold', async () => {
  // A new resident, who has one coupon that is valid everywhere.
  const ask = as('13300000000')
  // Two pieces under one order number, so the voucher can pay for two meals.
  const { orderNo } = await ask('/v2/coupon/order/createOrder', { couponId: '501', buyCount: '2' })
  await ask('/wechat/pay', { ticket: `13300000000-${orderNo}` })

  const offered = async (kind: number, id: string) =>
    (await ask('/v2/coupon/order/system/waitUseList', { products: { [kind]: [id] } })).selected.map(
      ({ couponTitle }: { couponTitle: string }) => couponTitle,
    )
  const voucher = '川味小馆 100 元代金券'
  expect(await offered(restaurant, '9')).toEqual([voucher, '新邻居优惠券'])
  expect(await offered(restaurant, '10')).toEqual(['新邻居优惠券'])
  // The same id as the restaurant above but another kind, which shows that the id alone does not
  // decide.
  expect(await offered(sight, '9')).toEqual(['新邻居优惠券'])

  const meal = { packageId: '901', count: '1', couponOrderNos: [orderNo] }
  const buy = () => ask('/v2/rest/order/createOrder', meal)
  const { orderNo: mealNo } = await buy()
  // The meal costs 268, and one voucher takes off 100, which leaves 168.
  expect(await ask('/v2/rest/order/info', { orderNo: mealNo })).toMatchObject({
    ...{ totalAmount: 268, discountAmount: 100, payAmount: 168 },
    ...{ discountId: orderNo, discountName: voucher },
  })
  await buy()
  // The two meals have used both pieces, so a third order with the same voucher fails.
  await expect(buy()).rejects.toThrow('优惠券不可用')
  expect(await offered(restaurant, '9')).toEqual(['新邻居优惠券'])
  // Only the first meal is cancelled, and the one use it returns is enough for the voucher to be
  // offered again.
  await ask('/v2/rest/order/cancel', { orderNo: mealNo })
  expect(await offered(restaurant, '9')).toContain(voucher)
})
