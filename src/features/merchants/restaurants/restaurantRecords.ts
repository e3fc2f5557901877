import { amount, id, list, listOrNone, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { MerchantReview } from '@/features/reviews/reviewRecords'
import { Voucher } from '../voucher'

/** A set meal. */
export const RestaurantPackage = record({
  id,
  packageName: text,
  label: text,
  labelList: listOrNone(text),
  soldNum: whole,
  price: amount,
  coverImg: text,
  /** What belongs to it, as HTML. */
  content: text,
})
export type RestaurantPackage = RecordOf<typeof RestaurantPackage>

export const Restaurant = record({
  id,
  name: text,
  subName: text,
  coverImg: text,
  /** For one person. */
  price: amount,
  /** The addresses of its pictures, with commas between them. */
  restImg: text,
  openHours: text,
  phone: text,
  zone: record({ address: text, lat: text, lon: text }),
  /** What its reviews belong to. */
  shopId: id,
  coupons: list(Voucher),
  packages: list(RestaurantPackage),
  evaluationNum: whole,
  evaluations: list(MerchantReview),
  /** Its introduction, as HTML. */
  content: text,
  sharePicture: text,
  shareUrl: text,
})
export type Restaurant = RecordOf<typeof Restaurant>

export const fetchRestaurant = (id: string) => apiPost('/v2/rest/info', { data: { id }, read: Restaurant })
