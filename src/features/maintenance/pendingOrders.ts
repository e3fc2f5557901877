/*
 * Fetches pending orders, the user's calendar and the counters of the panel. Orders arrive either
 * as a bare list or as a page, and both are read with the same `PendingOrder` record, so a changed
 * field affects the acceptance list, the waiting list and the calendar alike. The acceptance and
 * calendar requests name the user by the stored id, whereas the waiting orders are requested with
 * the caller's query alone.
 */
import { pagedData, type PageQuery } from '@/data/paging'
import { asListT, each, lenient, record, text, whole, type RecordOf, type Rule } from '@/data/records'
import { getStoredUserId } from '@/data/storedKeys'
import { toDateTime } from '@/data/dates'
import type { Day } from '@/framework/calendar/calendarMonths'
import { apiGet, apiPost } from '@/net/apiClient'
import { maintenanceUrl } from './maintenanceService'

/**
 * Reading goes through `toDateTime`, but writing hands the `Date` back as it is, without
 * formatting it.
 */
const time: Rule<Date | null> = { name: 'time', read: toDateTime, write: (held) => held }

export const PendingOrder = record({
  id: lenient(text),
  initiatorId: lenient(text),
  initiatorName: lenient(text),
  /** Id of the patrol, correction, repair order or upkeep order. */
  pendingOrderNum: lenient(text),
  remark: lenient(text),
  /** A `MaintenanceType`. */
  type: lenient(whole),
  createTime: lenient(text),
  state: lenient(whole),
  dueStartTime: time,
  dueEndTime: time,
  name: lenient(text),
})
export type PendingOrder = RecordOf<typeof PendingOrder>

/** Numbers of the year's plans and of overdue tasks. */
export const MaintenanceCounters = record(
  each(
    lenient(whole),
    'inspection',
    'maintain',
    'timeoutInspection',
    'timeoutMaintain',
    'timeoutRepairOrder',
  ),
)
export type MaintenanceCounters = RecordOf<typeof MaintenanceCounters>

/**
 * If `asListT` yields null or undefined, callers get an empty list and needn't check for it.
 */
const readOrders = (json: unknown) => asListT(PendingOrder, json) ?? []

export const fetchPanelCounters = () =>
  apiGet(maintenanceUrl('/v2/asset/panel/data'), { read: MaintenanceCounters })

export const fetchAcceptanceOrders = () =>
  apiPost(maintenanceUrl('/v2/asset/pending/order/checkWait/list'), {
    data: { userId: getStoredUserId() },
    read: readOrders,
  })

export const fetchWaitingOrders = (query: PageQuery) =>
  apiPost(maintenanceUrl('/v2/asset/pending/order/wait/page'), { data: query, read: pagedData(PendingOrder) })

export const fetchUserCalendar = (startTime: Day, endTime: Day) =>
  apiPost(maintenanceUrl('/v2/assetUser/userCalendar'), {
    data: { startTime, endTime, userId: getStoredUserId() },
    read: readOrders,
  })
