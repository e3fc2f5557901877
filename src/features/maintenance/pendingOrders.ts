import { pagedData, type PageQuery } from '@/data/paging'
import { asListT, each, lenient, record, text, whole, type RecordOf, type Rule } from '@/data/records'
import { getStoredUserId } from '@/data/storedKeys'
import { toDateTime } from '@/data/values'
import { apiGet, apiPost } from '@/net/apiClient'
import { maintenanceUrl } from './maintenanceService'

const time: Rule<Date | null> = { name: 'time', read: toDateTime, write: (held) => held }

/** A task that waits for the user. */
export const PendingOrder = record({
  id: lenient(text),
  initiatorId: lenient(text),
  initiatorName: lenient(text),
  /** The id of what is to be done: a patrol, a rectification, a repair or upkeep order. */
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

/** How many plans the year has, and how many tasks are overdue. */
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

const readOrders = (json: unknown) => asListT(PendingOrder, json) ?? []

export const fetchPanelCounters = () =>
  apiGet(maintenanceUrl('/v2/asset/panel/data'), { read: MaintenanceCounters })

/** Finished work that waits for the user's acceptance. */
export const fetchAcceptanceOrders = () =>
  apiPost(maintenanceUrl('/v2/asset/pending/order/checkWait/list'), {
    data: { userId: getStoredUserId() },
    read: readOrders,
  })

/** What the user has to do. */
export const fetchWaitingOrders = (query: PageQuery) =>
  apiPost(maintenanceUrl('/v2/asset/pending/order/wait/page'), { data: query, read: pagedData(PendingOrder) })

/** What the user has to do from one day to another, each written as "2025-03-01". */
export const fetchUserCalendar = (startTime: string, endTime: string) =>
  apiPost(maintenanceUrl('/v2/assetUser/userCalendar'), {
    data: { startTime, endTime, userId: getStoredUserId() },
    read: readOrders,
  })
