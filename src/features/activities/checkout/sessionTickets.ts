import { lenientAuthorship } from '@/data/authorship'
import { amount, id, lenient, readableItems, record, text, truth, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

export const ActivitySession = record({
  activityId: id,
  endTime: text,
  isDefault: truth,
  price: amount,
  remainNumber: whole,
  sessionId: id,
  sessionName: text,
  startTime: text,
  ticketId: id,
  holdingTime: text,
})
export type ActivitySession = RecordOf<typeof ActivitySession>

/** A price tier of the tickets for a session. */
export const ActivityTicket = record({
  ...lenientAuthorship,
  activityId: lenient(id),
  id: lenient(id),
  inventory: lenient(whole),
  maxNumber: lenient(whole),
  name: lenient(text),
  price: lenient(amount),
  remarks: lenient(text),
})
export type ActivityTicket = RecordOf<typeof ActivityTicket>

export const fetchSessionsOfActivity = (activityId: string) =>
  apiPost('/v2/activity/session/listByActivityId', {
    data: { activityId },
    read: readableItems(ActivitySession).read,
  })

export const fetchTicketsOfSession = (sessionId: string) =>
  apiPost('/v2/activity/ticket/listBySessionId', {
    data: { sessionId },
    read: readableItems(ActivityTicket).read,
  })
