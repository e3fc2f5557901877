import { id, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import type { FoodPlace } from './foodPlace'

/** A restaurant that delivers, or at whose tables people order with their phones. */
export const TakeoutShop = record({
  id,
  name: text,
  poster: text,
  address: text,
  contact: text,
  /** Of the opening hours. */
  start: text,
  end: text,
  notice: text,
  saleMonthCount: whole,
  /** In minutes. */
  avgDeliveryTime: whole,
  /** The ways to get the food, with commas between them: 1 delivered, 3 fetched. */
  deliveryMethod: text,
  /** What its reviews are about. */
  incomeDeptId: id,
  /** Its score. */
  average: text,
  /** Of the table that the request belongs to. */
  tableNo: text,
  /** How often that table has ordered. */
  appendCount: whole,
})
export type TakeoutShop = RecordOf<typeof TakeoutShop>

export const fetchTakeoutShop = ({ shopId: id, secretKey }: FoodPlace) =>
  apiPost('/v1/takeout/restaurant/info', { data: { id }, secretKey, read: TakeoutShop })
