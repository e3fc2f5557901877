import { id, lenient, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import type { FoodPlace } from './foodPlace'

// A value that only one of its pages shows keeps no other from opening.
const shown = lenient(text)
const number = lenient(whole)

/** A restaurant that delivers, or at whose tables people order with their phones. */
export const TakeoutShop = record({
  id,
  name: shown,
  poster: shown,
  address: shown,
  contact: shown,
  /** Of the opening hours. */
  start: shown,
  end: shown,
  notice: shown,
  saleMonthCount: number,
  /** In minutes. */
  avgDeliveryTime: number,
  /** The ways to get the food, with commas between them: 1 delivered, 3 fetched. */
  deliveryMethod: shown,
  /** What its reviews are about. */
  incomeDeptId: id,
  /** Its score. */
  average: shown,
  /** Of the table that the request belongs to. */
  tableNo: shown,
  /** How often that table has ordered. */
  appendCount: number,
})
export type TakeoutShop = RecordOf<typeof TakeoutShop>

export const fetchTakeoutShop = ({ shopId: id, secretKey }: FoodPlace) =>
  apiPost('/v1/takeout/restaurant/info', { data: { id }, secretKey, read: TakeoutShop })
