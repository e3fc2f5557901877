import { amount, id, listOrNone, record, text, whole, type RecordOf } from '@/data/records'

/** A coupon that a merchant sells. */
export const Voucher = record({
  id,
  title: text,
  subTitle: text,
  price: amount,
  soldNum: whole,
  labelList: listOrNone(text),
  iconPicture: text,
  coverPicture: text,
  /** What to know of it, as HTML. */
  content: text,
})
export type Voucher = RecordOf<typeof Voucher>
