import { apiPost } from '@/net/apiClient'
import { amount, existing, id, lenient, list, record, text, whole, type RecordOf } from '@/data/records'

const shown = lenient(text)

/** A transfer of booked hours between two users. */
const ZoneNegotiationDetail = record({
  /** 0: the user gives the hours away; otherwise the user takes them over. */
  userType: lenient(whole),
  conferSessionName: shown,
  bookHour: shown,
  conferName: shown,
  mobile: shown,
  amount: shown,
  orderNO: shown,
  createTime: shown,
  /** 0: waiting for confirmation; 2: failed. */
  conferStatus: lenient(whole),
})
export type ZoneNegotiationDetail = RecordOf<typeof ZoneNegotiationDetail>

export const ZoneOrder = record({
  createTime: shown,
  id,
  note: text,
  orderNo: id,
  orderStatus: whole,
  payAmount: amount,
  payStatus: whole,
  payTime: shown,
  shopId: id,
  totalAmount: amount,
  userInfo: record({
    invoice: lenient(whole),
    mobile: shown,
    name: shown,
    note: shown,
  }),
  zZoneInfo: record({ img: shown, businessStartTime: shown, businessEndTime: shown }),
  zoneId: id,
  zoneName: text,
  showSessionNameList: list(text),
  /** 0: an ordinary booking; otherwise negotiated hours. */
  conferFlag: whole,
  zoneConferOrderDetail: lenient(ZoneNegotiationDetail),
  payMethodName: shown,
})
export type ZoneOrder = RecordOf<typeof ZoneOrder>

export const fetchZoneOrder = (id: string) =>
  apiPost('/v2/zone/order/info', { data: { id }, read: existing(ZoneOrder) })
