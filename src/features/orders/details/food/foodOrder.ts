import { apiPost } from '@/net/apiClient'
import { authorship } from '@/data/authorship'
import {
  amount,
  any,
  existing,
  id,
  lenient,
  list,
  map,
  record,
  text,
  whole,
  type RecordOf,
} from '@/data/records'

/** A dish as it was when it was ordered. */
const FoodOrderItemSnapshot = record({
  foodId: id,
  hasSpec: whole,
  menuId: id,
  menuName: text,
  name: text,
  num: whole,
  poster: text,
  price: amount,
  sampleImages: text,
  spec: list(text),
  totalPrice: amount,
})

const FoodOrderItem = record({
  ...authorship,
  foodId: id,
  id,
  menuId: id,
  menuName: text,
  number: whole,
  orderNo: id,
  payableAmount: amount,
  price: amount,
  priceId: id,
  snapshot: FoodOrderItemSnapshot,
  totalAmount: amount,
})
export type FoodOrderItem = RecordOf<typeof FoodOrderItem>

/** An order of food, to be delivered, to be fetched, or eaten at the table. */
export const FoodOrder = record({
  ...authorship,
  addressSnapshot: text,
  createTime: lenient(text),
  /** Only on an order to be delivered. */
  deliveryAddr: lenient(map),
  deliveryDate: lenient(text),
  deliveryMethod: whole,
  foodAmount: amount,
  freightAmount: amount,
  id,
  /** The merchant that a review is about. */
  incomeDeptId: id,
  items: list(FoodOrderItem),
  merId: id,
  orderNo: id,
  orderStatus: whole,
  payMode: whole,
  payModeStr: lenient(text),
  payStatus: whole,
  payTime: lenient(text),
  phone: text,
  pickUpCode: text,
  pickUpDate: lenient(text),
  /** Only on an order to be fetched. */
  pickupAddr: lenient(map),
  pickupAddrStr: lenient(text),
  pickupId: id,
  realAmount: amount,
  remark: text,
  shopId: id,
  shopName: text,
  totalAmount: amount,
  totalFoodNumber: whole,
  tranFlow: text,
  userAddress: lenient(text),
  userAddressId: id,
  userInfo: any,
  username: text,
})
export type FoodOrder = RecordOf<typeof FoodOrder>

export const fetchFoodOrder = (orderNo: string) =>
  apiPost('/v1/food/order/info', { data: { orderNo }, read: existing(FoodOrder) })
