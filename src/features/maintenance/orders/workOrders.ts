import { lenientAuthorship } from '@/data/authorship'
import type { JsonMap } from '@/data/json'
import {
  each,
  existing,
  id,
  lenient,
  lenientList,
  record,
  text,
  truth,
  whole,
  type RecordOf,
} from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { idsOf } from '../assignment/teams'
import { maintenanceUrl } from '../maintenanceService'

export const RepairOrder = record({
  /** `createUserId` accepts the work in the state `forReporter`. */
  ...lenientAuthorship,
  ...each(
    lenient(text),
    'appointEndTime',
    'appointTime',
    'assetCode',
    'assetId',
    'assetName',
    'assetStatusName',
    'checkImg',
    'checkRemark',
    /** Accepts the work in the state `forManager`. */
    'checkUserId',
    'faultTypeId',
    'faultTypeName',
    'filePath',
    'finishTime',
    'finishUser',
    'finishUserId',
    'id',
    /** The worker's result. */
    'liveImg',
    'liveRemark',
    'maintId',
    'maintName',
    'phone',
    'remark',
    'reportId',
    'reportName',
    'urgencyName',
    'userGroupId',
  ),
  ...each(lenient(whole), 'assetStatus', 'repairCost', 'state', 'type', 'urgency'),
  ...each(lenientList(text), 'checkImgUrl', 'filePathUrl', 'liveImgUrl'),
  maintUserList: lenientList(record({ userId: lenient(id) })),
  timeOut: lenient(truth),
})
export type RepairOrder = RecordOf<typeof RepairOrder>

export const RepairState = { untaken: 0, inRepair: 1, forReporter: 2, forManager: 3, accepted: 4 } as const

/** Regular work on an asset, created from its plan. */
export const UpkeepOrder = record({
  ...each(lenient(text), 'id', 'assetId', 'startTime', 'endTime'),
  /** The worker's result. */
  ...each(lenient(text), 'remark', 'filePath'),
  ...each(lenient(text), 'updateUserId', 'updateUserName'),
  state: lenient(whole),
  assetInfo: lenient(record(each(lenient(text), 'assetCode', 'assetName', 'statusName'))),
  assetMaintainPlan: lenient(record(each(lenient(text), 'maintainTypeDesc', 'remark'))),
})
export type UpkeepOrder = RecordOf<typeof UpkeepOrder>

export const UpkeepState = { waiting: 1, done: 2, disabled: 3, overdue: 4 } as const

const send = (path: string) => (data: JsonMap) => apiPost(maintenanceUrl(path), { data })

export const fetchRepairOrder = (id: string) =>
  apiPost(maintenanceUrl('/v2/asset/repair/order/detail'), { data: { id }, read: existing(RepairOrder) })

export const fetchUpkeepOrder = (id: string) =>
  apiPost(maintenanceUrl('/v2/asset/maintain/order/info'), { data: { id }, read: existing(UpkeepOrder) })

export const saveRepairOrder = send('/v2/asset/repair/order/save')
export const finishRepairOrder = send('/v2/asset/repair/order/finishOrder')
export const acceptRepairOrder = send('/v2/asset/repair/order/checkAcceptOKOrder')
export const rejectRepairOrder = send('/v2/asset/repair/order/checkAcceptFailOrder')
export const updateUpkeepOrder = send('/v2/asset/maintain/order/update')

/** Fields that every change of a repair order has to include. */
export const repairBody = (order: RepairOrder) => ({
  assetId: order.assetId,
  faultTypeId: order.faultTypeId,
  type: order.type,
  urgency: order.urgency,
  remark: order.remark,
  filePath: order.filePath,
  reportId: order.reportId,
  maintIds: order.maintUserList && idsOf(order.maintUserList),
  appointTime: order.appointTime,
  appointEndTime: order.appointEndTime,
  userGroupId: order.userGroupId,
  repairCost: order.repairCost,
  id: order.id,
})

export const repairFacts = (order: RepairOrder) => ({
  资产编号: order.assetCode,
  资产名称: order.assetName,
  资产状态: order.assetStatusName,
  报修故障: order.faultTypeName,
  紧急程度: order.urgencyName,
  完成时间: order.appointEndTime,
})

export const upkeepFacts = ({ assetInfo, assetMaintainPlan, endTime }: UpkeepOrder) => ({
  资产编号: assetInfo?.assetCode,
  资产名称: assetInfo?.assetName,
  资产状态: assetInfo?.statusName,
  保养方案: assetMaintainPlan?.maintainTypeDesc,
  完成时间: endTime,
})
