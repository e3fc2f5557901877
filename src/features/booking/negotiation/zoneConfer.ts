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

/** How somebody takes over hours that another user, the holder, has booked. */
const ZoneConferInfo = record({
  /** Those that have been taken over. */
  bookedHours: lenient(whole),
  conferSession: ConferSession,
  conferUser: ConferUser,
  date: lenient(text),
  inOriginOrderNo: lenient(id),
  outOriginOrderNo: lenient(id),
  /** For an hour. */
  price: lenient(amount),
  zoneName: lenient(text),
  zoneId: lenient(id),
  /** The holder. */
  reservedUser: ConferUser,
  sessionHours: lenient(whole),
  /** 0: the user is the holder; 1: the user takes hours over. */
  userType: lenient(whole),
  /** 0 until the holder has decided, 1 once they have agreed; otherwise it was called off. */
  conferStatus: lenient(whole),
})
export type ZoneConferInfo = RecordOf<typeof ZoneConferInfo>

const readConfer = (answer: unknown) => ZoneConferInfo.fromJson(answer ?? {})

export const fetchConferInfo = (session: JsonMap) =>
  apiPost('/v2/zone/order/getConferInfo', { data: session, read: readConfer })

/** The negotiation that an order of either side belongs to. */
export const fetchConferConfirm = (orderNo: string) =>
  apiPost('/v2/zone/order/confirm', { data: { orderNo }, read: readConfer })

/** The holder agrees, or calls it off: then the other side's money goes back. */
export const postConferRefund = (confirmFlag: boolean, orderNo: string) =>
  apiPost('/v2/zone/order/conferRefund', { data: { confirmFlag, orderNo } })

/** What a number of hours costs, to the cent. */
export const costOf = ({ price }: ZoneConferInfo, hours: number) =>
  Big(price ?? 0)
    .times(hours)
    .toNumber()
