/*
 * Manages the coupons of each user and offers those that fit a purchase. Every user gets a list
 * per world, and its objects are changed in place when a coupon is spent or given back. The routes
 * for choosing coupons go through one filter for status and seller, so the offer and the computed
 * discount follow the same rules.
 */
import { pageOf, Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { isKnown, type User } from '../account/people.ts'
import { sampleRestaurants } from '../merchants/sampleRestaurants.ts'
import { sampleSpots } from '../merchants/sampleScenic.ts'
import { timeText } from '../orders/order.ts'
import type { Take } from '../orders/takes.ts'
import { eachInWorld, type World } from '../world.ts'

/** Valid for activities, set meals and sights. */
const kinds = [
  {
    title: '邻里通用二十元代金券',
    price: 16,
    reducePrice: 20,
    content:
      '<p>活动、餐厅套餐与景点门票通用，<b>不与其他优惠同享</b>。</p><ul><li>免预约</li><li>节假日通用</li></ul>',
  },
  { title: '新邻居优惠券', price: 7.9, reducePrice: 10.5, content: '<p>每次限用一张。</p>' },
  { title: '邻里节优惠券', price: 19.9, reducePrice: 25, content: '<p>周末与节假日通用。</p>' },
]

/** Most can be used. Some are used up (5) or expired (12). */
const sampleCoupons = () =>
  Array.from({ length: 23 }, (_, index) => {
    const { title, price, reducePrice, content } = kinds[index % kinds.length]
    const buyCount = 1 + (index % 2)
    // In each five, the fourth is used up and the fifth expired, so 15 of the 23 can be used.
    // buyCount alternates between 1 and 2.
    return {
      id: String(index + 1),
      orderNo: `2026123100${String(index + 1).padStart(8, '0')}`,
      orderStatus: { 3: 5, 4: 12 }[index % 5] ?? 2,
      couponTitle: title,
      buyCount,
      /** Number of coupons that were used. */
      writeOffNum: 0,
      createTime: '2026-12-01 10:24:36',
      expTimeStart: '2026-12-01',
      expTimeEnd: '2027-12-31',
      startAndEnd: '2026-12-01 至 2027-12-31',
      payAmount: price * buyCount,
      payMethodName: '微信支付',
      coupon: { title, price, reducePrice, content, coverPicture: `/api/picture/${index + 1}` },
      shopId: undefined as string | undefined,
    }
  })

/**
 * A free copy of the second sample, 新邻居优惠券, reduced to a single use.
 */
const welcomeCoupon = () => ({
  ...sampleCoupons()[1],
  buyCount: 1,
  createTime: timeText(Date.now()),
  payAmount: 0,
  payMethodName: '无需支付',
})

const ofUser = eachInWorld((userId) => (isKnown(userId) ? sampleCoupons() : [welcomeCoupon()]))
export const couponsOf = (world: World, { userId }: User) => ofUser(world, userId)

type Coupon = ReturnType<typeof couponsOf>[number]

/**
 * Prepares the use of one coupon. Nothing happens until the returned function is called; that call
 * counts one use and returns a function that takes it back.
 */
export const spend =
  (coupon: Coupon): Take =>
  () => {
    // Checked at the moment of use, since the coupon may have been spent after it was offered.
    if (coupon.orderStatus !== 2) throw new Refusal(500, '优惠券不可用')
    // The status follows from the count in both directions. With a buyCount of 2, the first use
    // keeps status 2, the second sets 5, and undoing one sets 2 again.
    const use = (uses: number) => {
      coupon.writeOffNum += uses
      coupon.orderStatus = coupon.writeOffNum < coupon.buyCount ? 2 : 5
    }
    use(1)
    return () => use(-1)
  }

/**
 * Searches only the caller's own coupons, so the order number of another user is refused like an
 * unknown one.
 */
function findCoupon(call: Call, orderNo: string) {
  const coupon = couponsOf(call.world, signedIn(call)).find((coupon) => coupon.orderNo === orderNo)
  if (!coupon) throw new Refusal(500, '优惠券不存在')
  return coupon
}

/** Merchants, keyed by the platform's number for the kind of offer. */
const sellers: Record<string, { id: string; shopId: string }[]> = { 2: sampleSpots(), 5: sampleRestaurants() }

function sellerOf({ body }: Call) {
  // Only the first kind and its first id count, and at least one kind is needed: { 5: ['9'] }
  // leads to the shop of restaurant 9.
  const [[kind, [id]]] = Object.entries(body.products as Record<string, string[]>)
  return sellers[kind]?.find((seller) => seller.id === id)?.shopId
}

/**
 * A coupon without a shopId is valid at all sellers. If the seller is unknown, only such coupons
 * remain.
 */
function usableCoupons(call: Call) {
  const seller = sellerOf(call)
  return couponsOf(call.world, signedIn(call)).filter(
    ({ orderStatus, shopId }) => orderStatus === 2 && (shopId === undefined || shopId === seller),
  )
}

export const couponRoutes: Routes = {
  'POST /v2/coupon/order/system/waitUseList': (call) => {
    const selected = usableCoupons(call).slice(0, 6)
    // The leading 0 is the result when no coupon fits; Math.max without arguments would give
    // -Infinity.
    const maxReducePrice = Math.max(0, ...selected.map(({ coupon }) => coupon.reducePrice))
    return { coupons: selected, selected, maxReducePrice }
  },
  'POST /v2/coupon/order/system/compute': (call) => {
    const chosen: string[] = call.body.couponOrderNums
    // Filters again instead of relying on the client's choice, so a coupon that does not fit this
    // seller adds nothing to the sum.
    const coupons = usableCoupons(call).filter(({ orderNo }) => chosen.includes(orderNo))
    // Each chosen order counts once, whatever its buyCount: sample orders 1 and 2 give 20 + 10.5 =
    // 30.5.
    return { couponReducePrice: coupons.reduce((sum, { coupon }) => sum + coupon.reducePrice, 0) }
  },
  // Unpaid vouchers are orders, not coupons yet.
  'POST /v2/coupon/order/page': (call) => {
    const coupons = couponsOf(call.world, signedIn(call))
    return pageOf(
      coupons.filter(({ orderStatus }) => orderStatus > 1),
      call.body,
    )
  },
  'POST /v2/coupon/order/info': (call) => findCoupon(call, call.body.orderNo),
}
