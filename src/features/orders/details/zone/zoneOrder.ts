import { apiPost } from '@/net/apiClient'
import { amount, existing, id, lenient, list, record, text, whole, type RecordOf } from '@/data/records'

const shown = lenient(text)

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
  /** What the booker has filled in. */
  userInfo: record({
    /** 1: wanted. */
    invoice: lenient(whole),
    mobile: shown,
    name: shown,
    note: shown,
  }),
  zZoneInfo: record({ img: shown, businessStartTime: shown, businessEndTime: shown }),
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
