/*
 * Reads the yearly plans of patrols and of upkeep, either one by its id or a page of them. Both
 * kinds share one record, so a field added there applies to both. Two helpers build the four
 * requests from the path of the kind, to which they add `/info` or `/page`.
 */
import { lenientAuthorship } from '@/data/authorship'
import { each, existing, lenient, lenientList, record, text, whole, type RecordOf } from '@/data/records'
import { pagedData, type PageQuery } from '@/data/paging'
import { apiPost } from '@/net/apiClient'
import { maintenanceUrl } from '../maintenanceService'
import { InspectionResult } from '../patrol/patrolRecords'

/** A yearly plan of patrols or of an asset's upkeep. */
export const MaintenancePlan = record({
  ...lenientAuthorship,
  ...each(
    lenient(text),
    'cycle',
    'endTime',
    'id',
    'lastMissionId',
    'leadTime',
    'maintainType',
    'maintainTypeDesc',
    'name',
    'nextTime',
    'notification',
    'pointList',
    'remark',
    'reminder',
    'startTime',
    'takeTime',
    'totalCost',
    'userGroupId',
    'userGroupName',
  ),
  ...each(lenient(whole), 'auditState', 'enabled', 'sequence', 'status', 'timeoutProcess', 'type'),
  inspectionPointList: lenientList(InspectionResult),
})
export type MaintenancePlan = RecordOf<typeof MaintenancePlan>

/**
 * Takes the path first and the id later: `planAt('/v2/asset/maintain/plan')` gives a function that
 * posts `{ id }` to `/v2/asset/maintain/plan/info`.
 */
const planAt = (path: string) => (id: string) =>
  apiPost(maintenanceUrl(`${path}/info`), { data: { id }, read: existing(MaintenancePlan) })
const planPageAt = (path: string) => (query: PageQuery) =>
  apiPost(maintenanceUrl(`${path}/page`), { data: query, read: pagedData(MaintenancePlan) })

export const fetchInspectionPlan = planAt('/v2/asset/inspection/plan')
export const fetchInspectionPlanPage = planPageAt('/v2/asset/inspection/plan')
export const fetchUpkeepPlan = planAt('/v2/asset/maintain/plan')
export const fetchUpkeepPlanPage = planPageAt('/v2/asset/maintain/plan')

/**
 * Everything but 0 and 1 falls through to the last case, null included. `as const` keeps the
 * themes as literal types instead of plain strings.
 */
export function planStatus(status: number | null) {
  if (status === 0) return { text: '待开始', theme: 'blue' } as const
  if (status === 1) return { text: '进行中', theme: 'red' } as const
  return { text: '已完成', theme: 'green' } as const
}
