import { amount, id, list, listOrNone, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { MerchantReview } from '@/features/reviews/reviewRecords'

const RestaurantVoucher = record({
  id,
  title: text,
  labelList: listOrNone(text),
  iconPicture: text,
  soldNum: whole,
  price: amount,
  content: text,
})
export type RestaurantVoucher = RecordOf<typeof RestaurantVoucher>

/** A set meal. */
const RestaurantPackage = record({
  id,
  packageName: text,
  label: text,
  labelList: listOrNone(text),
  soldNum: whole,
  price: amount,
  coverImg: text,
  content: text,
})
export type RestaurantPackage = RecordOf<typeof RestaurantPackage>

export const Restaurant = record({
  id,
  name: text,
  subName: text,
  restImg: text,
  openHours: text,
  phone: text,
  zone: record({ address: text, lat: text, lon: text }),
  /** Id for its reviews. */
  shopId: id,
  coupons: list(RestaurantVoucher),
  packages: list(RestaurantPackage),
  evaluationNum: whole,
  evaluations: list(MerchantReview),
  content: text,
  sharePicture: text,
  shareUrl: text,
})

export const fetchRestaurant = (id: string) => apiPost('/v2/rest/info', { data: { id }, read: Restaurant })
