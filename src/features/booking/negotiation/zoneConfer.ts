import Big from 'big.js'
import type { JsonMap } from '@/data/json'
import { amount, id, lenient, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

const ConferUser = record({ avatar: lenient(text), nickName: lenient(text), phone: lenient(text) })
export type ConferUser = RecordOf<typeof ConferUser>

const ConferSession = record({
  holdingTime: lenient(text),
  sessionId: lenient(id),
  sessionName: lenient(text),
})

/** A negotiation: a user takes over some of the hours that another user, the holder, has booked. */
const ZoneConferInfo = record({
  /** Hours that are taken over. */
  bookedHours: lenient(whole),
  conferSession: ConferSession,
  conferUser: ConferUser,
  date: lenient(text),
  inOriginOrderNo: lenient(id),
  outOriginOrderNo: lenient(id),
  /** Per hour. */
  price: lenient(amount),
  zoneName: lenient(text),
  zoneId: lenient(id),
  /** The holder. */
  reservedUser: ConferUser,
  sessionHours: lenient(whole),
  userType: lenient(whole),
  conferStatus: lenient(whole),
})
export type ZoneConferInfo = RecordOf<typeof ZoneConferInfo>

/** Values of `userType` and `conferStatus`. */
export const ConferSide = { holder: 0, taker: 1 }
export const ConferStatus = { open: 0, agreed: 1, cancelled: 2 }

const readConfer = (json: unknown) => ZoneConferInfo.fromJson(json ?? {})

export const fetchConferInfo = (session: JsonMap) =>
  apiPost('/v2/zone/order/getConferInfo', { data: session, read: readConfer })

/** Accepts the order number of either party. */
export const fetchConferConfirm = (orderNo: string) =>
  apiPost('/v2/zone/order/confirm', { data: { orderNo }, read: readConfer })

/** Cancelling refunds the other party. */
export const postConferRefund = (confirmFlag: boolean, orderNo: string) =>
  apiPost('/v2/zone/order/conferRefund', { data: { confirmFlag, orderNo } })

export const costOf = ({ price }: ZoneConferInfo, hours: number) =>
  Big(price ?? 0)
    .times(hours)
    .toNumber()
