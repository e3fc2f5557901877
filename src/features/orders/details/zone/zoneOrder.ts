import { ZoneInfo } from '@/shared/zoneInfo'
import { apiPost } from '@/net/apiClient'
import { authorship } from '@/data/authorship'
import { amount, existing, id, lenient, list, record, text, whole, type RecordOf } from '@/data/records'

const shown = lenient(text)

/** What the booker has filled in. */
const ZoneBookingForm = record({
  amount,
  company: text,
  department: text,
  endTime: whole,
  fromSource: text,
  /** 1: wanted. */
  invoice: whole,
  maxPeople: text,
  mobile: shown,
  name: shown,
  note: shown,
  prepare: whole,
  scene: whole,
  startTime: whole,
  terms: text,
  userId: id,
  wx: text,
  zoneId: id,
})

/** How two users have shared out booked hours. */
const ZoneNegotiationDetail = record({
  /** 0: the user gives hours away; otherwise takes them. */
  userType: lenient(whole),
  conferSessionName: shown,
  bookHour: shown,
  conferName: shown,
  mobile: shown,
  amount: shown,
  orderNO: shown,
  createTime: shown,
  /** 0: still to be confirmed; 2: failed. */
  conferStatus: lenient(whole),
})
export type ZoneNegotiationDetail = RecordOf<typeof ZoneNegotiationDetail>

/** The booking of a zone. */
export const ZoneOrder = record({
  ...authorship,
  createTime: shown,
  discountAmount: amount,
  endTime: text,
  endTimeStamp: whole,
  id,
  img: text,
  invoice: whole,
  maxPeople: text,
  merId: id,
  note: text,
  orderNo: id,
  orderSn: text,
  orderStatus: whole,
  outTimeStamp: whole,
  payAmount: amount,
  payStatus: whole,
  payTime: shown,
  payMethod: whole,
  peopleRange: text,
  prepare: whole,
  profitList: text,
  refundList: text,
  scene: whole,
  shopId: id,
  startTime: text,
  state: whole,
  stateName: text,
  terms: text,
  title: text,
  totalAmount: amount,
  type: whole,
  userData: text,
  userId: id,
  userInfo: ZoneBookingForm,
  zZoneInfo: ZoneInfo,
  zoneId: id,
  zoneName: text,
  /** The booked hours. */
  showSessionNameList: list(text),
  /** 0: an ordinary booking; otherwise hours that were negotiated. */
  conferFlag: whole,
  zoneConferOrderDetail: lenient(ZoneNegotiationDetail),
  payMethodName: shown,
})
export type ZoneOrder = RecordOf<typeof ZoneOrder>

/** The page of a zone's order knows it by its id. */
export const fetchZoneOrder = (id: string) =>
  apiPost('/v2/zone/order/info', { data: { id }, read: existing(ZoneOrder) })
