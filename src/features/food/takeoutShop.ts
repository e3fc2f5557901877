import { id, lenient, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import type { FoodPlace } from './foodPlace'

// Lenient, because an invalid value that is only shown mustn't keep a page from opening.
const shown = lenient(text)
const number = lenient(whole)

/** A restaurant with takeout, or with orders from its tables. */
export const TakeoutShop = record({
  id,
  name: shown,
  poster: shown,
  address: shown,
  contact: shown,
  start: shown,
  end: shown,
  notice: shown,
  saleMonthCount: number,
  /** In minutes. */
  avgDeliveryTime: number,
  /** Codes of `DeliveryMethod`, separated by commas. */
  deliveryMethod: shown,
  /** The department that its reviews belong to. */
  incomeDeptId: id,
  /** The average score. */
  average: shown,
  /** The table of the request's `secretKey`. */
  tableNo: shown,
  /** How often that table has submitted dishes. */
  appendCount: number,
})
export type TakeoutShop = RecordOf<typeof TakeoutShop>

export const fetchTakeoutShop = ({ shopId: id, secretKey }: FoodPlace) =>
  apiPost('/v1/takeout/restaurant/info', { data: { id }, secretKey, read: TakeoutShop })
