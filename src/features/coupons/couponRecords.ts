import { amount, id, real, record, text, whole, type RecordOf } from '@/data/records'

/** A coupon that the user owns, which is an order. */
export const CouponOrder = record({
  id,
  orderNo: id,
  couponTitle: text,
  buyCount: whole,
  createTime: text,
  expTimeEnd: text,
  payAmount: real,
  payMethodName: text,
  orderStatus: whole,
  coupon: record({
    coverPicture: text,
    price: amount,
    /** The rules of its use, as HTML. */
    content: text,
  }),
})
export type CouponOrder = RecordOf<typeof CouponOrder>

/** How a coupon has ended, if it has. */
export const endingOf = ({ orderStatus }: { orderStatus: number | null }) =>
  ({ 5: '已使用', 12: '已失效' })[orderStatus ?? 0]

/** One row of the user's coupons. */
export const MyCouponItem = record({ orderNo: id, couponTitle: text, startAndEnd: text, orderStatus: whole })
export type MyCouponItem = RecordOf<typeof MyCouponItem>
