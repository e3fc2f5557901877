import { amount, any, id, lenient, readableItems, record, text, truth, type RecordOf } from '@/data/records'
import type { Day } from '@/framework/calendar/calendarMonths'
import { apiPost } from '@/net/apiClient'
import { ZoneInfo } from '@/shared/zoneInfo'

const ZoneBusinessDay = record({ date: lenient(text), sessionDetails: any, zoneId: lenient(id) })
export type ZoneBusinessDay = RecordOf<typeof ZoneBusinessDay>

export const hasSessions = ({ sessionDetails }: ZoneBusinessDay) =>
  Array.isArray(sessionDetails) && sessionDetails.some((session) => session != null)

/** One or more hours of a day, booked as a unit. */
export const ZoneSession = record({
  canBook: lenient(truth),
  /** Start and end as text. */
  holdingTime: lenient(text),
  name: lenient(text),
  dailyId: lenient(id),
  /** Id within the existing booking. */
  bookedDailyId: lenient(id),
  sessionId: lenient(id),
  sessionTotalPrice: lenient(amount),
  /** Booked by a user who accepts negotiation about some of the hours. */
  showConfer: lenient(truth),
  userId: lenient(id),
  /** In hours. */
  duration: lenient(amount),
  /** Per hour. */
  price: lenient(amount),
})
export type ZoneSession = RecordOf<typeof ZoneSession>

export const fetchZoneInfo = (id: string) => apiPost('/v2/zone/info', { data: { id }, read: ZoneInfo })

export const fetchZoneBusinessDays = (zoneId: string) =>
  apiPost('/v2/zone/business/daily/list', {
    data: { zoneId },
    read: readableItems(ZoneBusinessDay).read,
  })

export const fetchZoneSessions = (id: string, date: Day) =>
  apiPost('/v2/zone/sessionCheckList', { data: { id, date }, read: readableItems(ZoneSession).read })
