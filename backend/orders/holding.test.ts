/*
 * Checks through the API that unpaid orders hold stock and coupons, and that both come back when
 * the order ends. A table describes how to create, measure and cancel each kind of order, and the
 * first two tests run over it. The other tests cover the stock check across cart lines and the
 * address text in order snapshots.
 */
import { expect, test, vi } from 'vitest'
import { useSampleWorld, type Ask } from '../testWorld.ts'

const as = useSampleWorld()
const minute = 60_000

/**
 * What the shared tests need to know about one kind of order.
 */
interface Kind {
  /**
   * The order type by which `stateOf` filters the order list.
   */
  type: number
  create: string
  body: object
  /**
   * Asks the API how many places or pieces are still free. The tests compare its results before,
   * during and after an order.
   */
  left: (ask: Ask) => Promise<number>
  /**
   * How far one order with `body` lowers `left`. It has to change together with the amounts in
   * `body`.
   */
  takes: number
  /** Missing for courses and vouchers: their unpaid orders can only expire. */
  cancel?: string
  /**
   * Selects the kind for the coupon test, which also needs `cancel`.
   */
  takesCoupons?: boolean
}

/**
 * The hall order and its `left` must use the same day, or the booking wouldn't show in the count.
 */
const day = '2027-01-09'
const kinds: Record<string, Kind> = {
  activity: {
    type: 1,
    create: '/v2/activity/order/createOrder',
    body: { activityId: '1', sessionId: '1-1', ticketId: '1-1-1', peoples: 2 },
    left: async (ask) =>
      (await ask('/v2/activity/ticket/listBySessionId', { sessionId: '1-1' }))[0].inventory,
    takes: 2,
    cancel: '/v2/activity/order/cancel',
    takesCoupons: true,
  },
  course: {
    type: 15,
    create: '/v2/course/order/createOrder',
    body: { courseId: '1' },
    // The course reports its capacity and the people who joined, so the free places are the
    // difference.
    left: async (ask) => {
      const { people, joinNumber } = await ask('/v2/course/info?id=1')
      return people - joinNumber
    },
    takes: 1,
  },
  hall: {
    type: 30,
    create: '/v2/zone/order/createOrder',
    body: { zoneId: '1', currentDate: day, sessionIds: ['11', '13'], amount: 70 },
    // Counts the sessions that can still be booked, so the two session ids in `body` take 2.
    left: async (ask) =>
      (await ask('/v2/zone/sessionCheckList', { id: '1', date: day })).filter(
        ({ canBook }: { canBook: boolean }) => canBook,
      ).length,
    takes: 2,
    cancel: '/v2/zone/order/cancelOrder',
  },
  goods: {
    type: 3,
    create: '/v2/shop/order/createOrder',
    body: { source: 1, productId: '周末鲜花束', skuId: '向日葵', count: 2, waybillType: 0 },
    left: async (ask) => (await ask('/v2/product/sku/listByParams', { productId: '周末鲜花束' }))[1].stock,
    takes: 2,
    cancel: '/v2/shop/order/cancel',
  },
  'set meal': {
    type: 9,
    create: '/v2/rest/order/createOrder',
    body: { packageId: '902', count: '3' },
    left: async (ask) => (await ask('/v2/package/info', { id: '902' })).stock,
    takes: 3,
    cancel: '/v2/rest/order/cancel',
    takesCoupons: true,
  },
  ticket: {
    type: 17,
    create: '/v1/fun/order/createOrder',
    body: { calendarId: '1701-3', count: 4 },
    // Entry 3 of the calendar is the day that `body` orders as "1701-3".
    left: async (ask) =>
      (await ask('/v1/fun/calendar/ticketCalendar3Mon', { ticketId: '1701' }))[3].leftStock,
    takes: 4,
    cancel: '/v1/fun/order/cancel',
    takesCoupons: true,
  },
  voucher: {
    type: 13,
    create: '/v2/coupon/order/createOrder',
    body: { couponId: '501', buyCount: '5' },
    left: async (ask) => (await ask('/v2/coupon/info', { id: '501' })).leftNum,
    takes: 5,
  },
}

/**
 * The list is newest first, so its first entry of this type is the order just made.
 */
const stateOf = async (ask: Ask, { type }: Kind) =>
  (await ask('/v1/totalOrder/list', { query: { orderTypes: [type], summaryState: '' } })).list[0].originState

const [cancelled, outOfTime] = [0, 8]
/**
 * Five kinds can be cancelled and all seven can expire, which gives twelve cases.
 */
const ends = Object.entries(kinds).flatMap(([name, kind]) => [
  ...(kind.cancel ? [{ name, kind, state: cancelled }] : []),
  { name, kind, state: outOfTime },
])

test.each(ends)(
  'reserves the places of an unpaid $name order until it ends in state $state',
  async ({ kind, state }) => {
    // A second user does the counting, which shows that the places are gone for others too.
    const [ask, other] = [as('13800000000'), as('13700000000')]
    const before = await kind.left(other)
    const { orderNo } = await ask(kind.create, kind.body)
    expect(await kind.left(other)).toBe(before - kind.takes)
    // The other branch moves the clock by exactly the 15 minutes an order has. That is enough, as
    // `closeIfLate` closes an order at `payBefore` itself.
    if (state === cancelled) await ask(kind.cancel!, { orderNo, pOrderNo: orderNo })
    else vi.advanceTimersByTime(15 * minute)
    // The state is read first: listing the orders runs `closeIfLate`, which gives the places of a
    // late order back before they are counted.
    expect([await stateOf(ask, kind), await kind.left(other)]).toEqual([state, before])
  },
)

test.each(Object.entries(kinds).filter(([, { takesCoupons }]) => takesCoupons))(
  'reserves the coupon of a %s order, and nothing for a refused order',
  async (_, kind) => {
    const ask = as('13800000000')
    const coupon = '202612310000000001'
    const couponState = async () => (await ask('/v2/coupon/order/info', { orderNo: coupon })).orderStatus
    const body = { ...kind.body, couponOrderNos: [coupon] }
    const { orderNo } = await ask(kind.create, body)
    // Measured while the first order holds its places, hence `left + kind.takes` after the
    // cancellation.
    const left = await kind.left(ask)
    await expect(ask(kind.create, body)).rejects.toThrow('优惠券不可用')
    // The refused second order has taken no places, and the coupon is still held by the first one,
    // as state 5.
    expect([await couponState(), await kind.left(ask)]).toEqual([5, left])

    await ask(kind.cancel!, { orderNo, pOrderNo: orderNo })
    // Sets both fields because the kinds name their amount differently: `peoples` for activities,
    // `count` for meals and tickets.
    const tooMuch = { ...body, peoples: 1000, count: 1000 }
    await expect(ask(kind.create, tooMuch)).rejects.toThrow()
    // State 2 means that the coupon is free again, and the refused order hasn't claimed it.
    expect([await couponState(), await kind.left(ask)]).toEqual([2, left + kind.takes])
  },
)

test('checks the stock for all cart lines of a product together', async () => {
  const ask = as('13800000000')
  const wish = { productId: '秋收小米', skuId: '标准装', count: 40 }
  // Two delivery types make two cart lines of the same product, 40 pieces each.
  for (const expressType of [0, 1]) await ask('/v2/shoppingcart/saveOrUpdate', { ...wish, expressType })
  const shops = await ask('/v2/shoppingcart/pageV3', {})
  const lines = shops.flatMap(({ cartList }: { cartList: { id: string; count: number }[] }) => cartList)
  const cartIds = lines
    .filter(({ count }: { count: number }) => count === 40)
    .map(({ id }: { id: string }) => id)
  const order = { source: 2, cartIds, userAddressId: 'a1' }
  expect(cartIds).toHaveLength(2)
  // Each line alone would fit into the stock of 60, but together they ask for 80.
  await expect(ask('/v2/shop/order/confirm', order)).rejects.toThrow('“秋收小米”库存不足，仅剩60件')
  await expect(ask('/v2/shop/order/createOrder', order)).rejects.toThrow('库存不足')
  // One line of 40 is accepted and leaves 20, so the refused orders have reserved nothing.
  await ask('/v2/shop/order/createOrder', { ...order, cartIds: cartIds.slice(0, 1) })
  expect((await ask('/v2/product/sku/listByParams', wish))[0].stock).toBe(20)
})

test.each([
  [
    'food',
    '/v1/food/order/create',
    { shopId: '71', deliveryMethod: 1, remark: '少辣', phone: '13511112222' },
    71,
  ],
  ['goods', '/v2/shop/order/createOrder', { source: 1, productId: '秋收小米', skuId: '标准装', count: 2 }, 3],
])('lists %s with a delivery address that has no house number', async (_, path, body, type) => {
  const ask = as('13300000000')
  const given = { contact: '妈妈', phone: '13511112222', address: '花园路 1 号', houseNumber: '' }
  await ask('/v2/user/address/save', given)
  const [{ id: userAddressId }] = await ask('/v2/user/address/list', {})
  // Both kinds of order are sent these items, though just the food order is about dishes.
  const items = [{ foodId: '阳春面', foodNumber: 1, spcItemId: [], specNames: null, menuId: '7' }]
  await ask(path, { ...body, userAddressId, waybillType: 1, items })
  const { list } = await ask('/v1/totalOrder/list', { query: { orderTypes: [type], summaryState: '' } })
  const { userAddress, deliveryAddr, orderAddressVO } = JSON.parse(list[0].snapshot)
  // A food order keeps the address line in `userAddress`, apart from the contact, while a goods
  // order has both in `orderAddressVO`.
  const [line, { phone }] = deliveryAddr
    ? [userAddress, deliveryAddr]
    : [orderAddressVO.address, orderAddressVO]
  expect([line, phone]).toEqual(['花园路 1 号', '13511112222'])
})
