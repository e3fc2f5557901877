/*
 * Defines the fields of one maintenance plan with the shared record helpers: texts, whole numbers
 * and a list of inspection results.
 */
import { each, lenient, lenientList, record, text, whole, type RecordOf } from '@/data/records'
import { InspectionResult } from '../patrol/patrolRecords'

/** A year's plan of patrols, or of an asset's upkeep. */
export const MaintenancePlan = record({
  ...each(
    lenient(text),
    'createTime',
    'createUserId',
    'createUserName',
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
    'updateTime',
    'updateUserId',
    'updateUserName',
    'userGroupId',
    'userGroupName',
  ),
  ...each(lenient(whole), 'auditState', 'enabled', 'sequence', 'status', 'timeoutProcess', 'type'),
  inspectionPointList: lenientList(InspectionResult),
})
/**
 * Derived from the record above, so a field added there appears in the type without a second edit.
 */
export type MaintenancePlan = RecordOf<typeof MaintenancePlan>
