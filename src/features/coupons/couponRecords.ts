import { authorship } from '@/data/authorship'
import { amount, any, id, listOrNone, real, record, text, whole, type RecordOf } from '@/data/records'
import { writeOff } from '@/shared/codes/writeOff'

/** A coupon as a merchant offers it. */
export const CouponDefinition = record({
  ...authorship,
  /** The rules of its use, as HTML. */
  content: text,
  couponExtraId: id,
  couponExtraKey: text,
  couponExtraValue: text,
  couponUseType: whole,
  coverPicture: text,
  enableGiving: whole,
  expTimeEnd: text,
  expTimeStart: text,
  iconPicture: text,
  id: id,
  isFree: whole,
  isHidden: whole,
  isTop: whole,
  label: text,
  labelList: listOrNone(text),
  leftNum: whole,
  maxLimit: whole,
  partCode: text,
  price: amount,
  scopeStore: text,
  scopeStoreType: text,
  scopeUserLevel: text,
  sharePicture: text,
  shopId: id,
  soldNum: whole,
  sort: whole,
  state: whole,
  stock: whole,
  subTitle: text,
  title: text,
  type: text,
  /** What the coupon takes off. */
  reducePrice: amount,
})
export type CouponDefinition = RecordOf<typeof CouponDefinition>

const ownedCoupon = {
  ...authorship,
  buyCount: whole,
  couponId: id,
  couponTitle: text,
  couponTypeName: text,
  discountId: id,
  discountName: text,
  enableGiving: whole,
  expTimeEnd: text,
  expTimeStart: text,
  givingNum: whole,
  id: id,
  isGiving: whole,
  isRead: whole,
  leftNum: whole,
  orderNo: id,
  orderStatus: whole,
  payAmount: real,
  payMethod: whole,
  payStatus: whole,
  payTime: text,
  price: real,
  shopId: id,
  startAndEnd: text,
  totalAmount: real,
  userMemo: text,
  ...writeOff,
}

/** A coupon that the user owns, which is an order. */
export const CouponOrder = record({ ...ownedCoupon, coupon: CouponDefinition, payMethodName: text })
export type CouponOrder = RecordOf<typeof CouponOrder>

/** One row of the user's coupons. */
export const MyCouponItem = record({ ...ownedCoupon, coupon: any })
export type MyCouponItem = RecordOf<typeof MyCouponItem>
