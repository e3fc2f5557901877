import { apiPost } from '@/net/apiClient'
import { amount, id, list, record, required, text, type Amount, type RecordOf } from '@/data/records'

/** What coupons are for, as the server numbers it. */
export const CouponBizType = { activity: '1', scenic: '2', restaurant: '5' } as const
export type CouponBizType = (typeof CouponBizType)[keyof typeof CouponBizType]

/** What a checkout is about to sell, before any coupon. */
export interface Purchase {
  kind: CouponBizType
  productIds: string[]
  total: Amount
}

/** A coupon of the user's that a purchase can take. */
export const UsableCoupon = record({
  orderNo: id,
  couponTitle: text,
  startAndEnd: text,
  coupon: record({ reducePrice: amount }),
})
export type UsableCoupon = RecordOf<typeof UsableCoupon>

const UsableCouponsResult = record({
  maxReducePrice: amount,
  /** The coupons on offer. */
  selected: list(UsableCoupon),
})

const CouponReduction = record({ couponReducePrice: required(amount) })

const purchaseJson = ({ kind, productIds, total }: Purchase) => ({
  products: { [kind]: productIds },
  totalPrice: Number(total),
})

export const fetchUsableCoupons = (purchase: Purchase) =>
  apiPost('/v2/coupon/order/system/waitUseList', { data: purchaseJson(purchase), read: UsableCouponsResult })

/** What the coupons take off the purchase; the server may take something off without any. */
export const computeCouponReduction = (couponOrderNums: string[], purchase: Purchase) =>
  apiPost('/v2/coupon/order/system/compute', {
    data: { ...purchaseJson(purchase), couponOrderNums },
    read: CouponReduction,
  }).then(({ couponReducePrice }) => couponReducePrice)
