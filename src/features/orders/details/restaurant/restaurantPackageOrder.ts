import { apiPost } from '@/net/apiClient'
import { amount, existing, id, lenient, record, text, whole, type RecordOf } from '@/data/records'

/** An order of a restaurant's set meal. */
export const RestaurantPackageOrder = record({
  /** What the meal consists of, as HTML. */
  content: text,
  count: whole,
  coverImg: text,
  createTime: lenient(text),
  discountAmount: amount,
  expTimeEnd: text,
  id,
  /** Tips for the buyer, as HTML. */
  notes: text,
  orderNo: id,
  orderStatus: whole,
  packageName: text,
  payAmount: amount,
  payMethodName: lenient(text),
  payStatus: whole,
  payTime: lenient(text),
  restaurantId: id,
  shopId: id,
  totalAmount: amount,
  userMemo: text,
})
export type RestaurantPackageOrder = RecordOf<typeof RestaurantPackageOrder>

export const fetchRestaurantPackageOrder = (orderNo: string) =>
  apiPost('/v2/rest/order/info', { data: { orderNo }, read: existing(RestaurantPackageOrder) })
