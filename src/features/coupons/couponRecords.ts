import { amount, id, real, record, text, whole, type RecordOf } from '@/data/records'

/** A bought coupon, which is an order of its own. */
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
    content: text,
  }),
})
export type CouponOrder = RecordOf<typeof CouponOrder>

export const endedLabelOf = ({ orderStatus }: { orderStatus: number | null }) =>
  ({ 5: '已使用', 12: '已失效' })[orderStatus ?? 0]

export const MyCouponItem = record({ orderNo: id, couponTitle: text, startAndEnd: text, orderStatus: whole })
export type MyCouponItem = RecordOf<typeof MyCouponItem>
