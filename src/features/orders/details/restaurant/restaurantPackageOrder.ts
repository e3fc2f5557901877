import { apiPost } from '@/net/apiClient'
import { amount, existing, id, lenient, record, text, whole, type RecordOf } from '@/data/records'

export const RestaurantPackageOrder = record({
  /** As HTML. */
  content: text,
  count: whole,
  coverImg: text,
  createTime: lenient(text),
  discountAmount: amount,
  expTimeEnd: text,
  id,
  /** As HTML. */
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
