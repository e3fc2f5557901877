import { amount, id, list, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { MerchantReview } from '@/features/reviews/reviewRecords'

export const ScenicTicket = record({
  id,
  name: text,
  labelList: list(text),
  price: amount,
  soldNum: whole,
  remarks: text,
  showPic: text,
})
export type ScenicTicket = RecordOf<typeof ScenicTicket>

const ScenicVoucher = record({ id, title: text, subTitle: text, price: amount, soldNum: whole })
export type ScenicVoucher = RecordOf<typeof ScenicVoucher>

export const ScenicSpot = record({
  id,
  funName: text,
  funSubhead: text,
  coverPicture: text,
  labelList: list(text),
  phone: text,
  zone: record({ businessStartTime: text, businessEndTime: text, address: text, lat: text, lon: text }),
  coupons: list(ScenicVoucher),
  tickets: list(ScenicTicket),
  /** Id for its reviews. */
  shopId: id,
  evaluationNum: whole,
  evaluations: list(MerchantReview),
  content: text,
  sharePicture: text,
  shareUrl: text,
})
export type ScenicSpot = RecordOf<typeof ScenicSpot>

export const fetchScenicSpot = (id: string): Promise<ScenicSpot> =>
  apiPost('/v1/fun/info', { data: { id }, read: (json) => ScenicSpot.read(json) ?? ScenicSpot.make() })
