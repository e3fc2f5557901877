import { apiPost } from '@/net/apiClient'
import { authorship } from '@/data/authorship'
import { amount, existing, id, lenient, record, text, whole, type RecordOf } from '@/data/records'
import { writeOff } from '@/shared/codes/writeOff'

/** An order of a restaurant's set meal. */
export const RestaurantPackageOrder = record({
  ...authorship,
  /** What the meal consists of, as HTML. */
  content: text,
  count: whole,
  createTime: lenient(text),
  discountId: id,
  discountName: text,
  expTimeEnd: text,
  expTimeStart: text,
  id,
  isRead: whole,
  merId: id,
  /** Tips for the buyer, as HTML. */
  notes: text,
  orderNo: id,
  orderSn: text,
  orderStatus: whole,
  shopId: id,
  packageId: id,
  packageName: text,
  payAmount: amount,
  payMethod: whole,
  payStatus: whole,
  payTime: lenient(text),
  profitList: text,
  refundList: text,
  restaurantId: id,
  totalAmount: amount,
  discountAmount: amount,
  userMemo: text,
  ...writeOff,
  coverImg: text,
  remainingTime: whole,
  payMethodName: lenient(text),
})
export type RestaurantPackageOrder = RecordOf<typeof RestaurantPackageOrder>

export const fetchRestaurantPackageOrder = (orderNo: string) =>
  apiPost('/v2/rest/order/info', { data: { orderNo }, read: existing(RestaurantPackageOrder) })
