import { apiPost } from '@/net/apiClient'
import { amount, id, list, record, required, text, type Amount, type RecordOf } from '@/data/records'

export const CouponBizType = { activity: '1', scenic: '2', restaurant: '5' } as const
export type CouponBizType = (typeof CouponBizType)[keyof typeof CouponBizType]

export interface Purchase {
  kind: CouponBizType
  productIds: string[]
  /** Before any coupon. */
  total: Amount
}

export const UsableCoupon = record({
  orderNo: id,
  couponTitle: text,
  startAndEnd: text,
  coupon: record({ reducePrice: amount }),
})
export type UsableCoupon = RecordOf<typeof UsableCoupon>

const UsableCouponsResult = record({
  maxReducePrice: amount,
  /** The usable coupons. */
  selected: list(UsableCoupon),
})

const CouponReduction = record({ couponReducePrice: required(amount) })

const purchaseJson = ({ kind, productIds, total }: Purchase) => ({
  products: { [kind]: productIds },
  totalPrice: Number(total),
})

export const fetchUsableCoupons = (purchase: Purchase) =>
  apiPost('/v2/coupon/order/system/waitUseList', { data: purchaseJson(purchase), read: UsableCouponsResult })

/** The reduction may be above 0 even without coupons. */
export const computeCouponReduction = (couponOrderNums: string[], purchase: Purchase) =>
  apiPost('/v2/coupon/order/system/compute', {
    data: { ...purchaseJson(purchase), couponOrderNums },
    read: CouponReduction,
  }).then(({ couponReducePrice }) => couponReducePrice)
