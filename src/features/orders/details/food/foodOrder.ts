import { apiPost } from '@/net/apiClient'
import { amount, existing, id, lenient, list, map, record, text, whole, type RecordOf } from '@/data/records'

const FoodOrderItem = record({
  foodId: id,
  menuId: id,
  menuName: text,
  snapshot: record({ name: text, num: whole, poster: text, price: amount, spec: list(text) }),
})
export type FoodOrderItem = RecordOf<typeof FoodOrderItem>

export const FoodOrder = record({
  createTime: lenient(text),
  deliveryAddr: lenient(map),
  deliveryDate: lenient(text),
  freightAmount: amount,
  id,
  /** Merchant that reviews refer to. */
  incomeDeptId: id,
  items: list(FoodOrderItem),
  orderNo: id,
  orderStatus: whole,
  payModeStr: lenient(text),
  payStatus: whole,
  payTime: lenient(text),
  pickUpDate: lenient(text),
  pickupAddr: lenient(map),
  pickupAddrStr: lenient(text),
  realAmount: amount,
  remark: text,
  shopId: id,
  shopName: text,
  totalAmount: amount,
  userAddress: lenient(text),
})
export type FoodOrder = RecordOf<typeof FoodOrder>

export const fetchFoodOrder = (orderNo: string) =>
  apiPost('/v1/food/order/info', { data: { orderNo }, read: existing(FoodOrder) })
