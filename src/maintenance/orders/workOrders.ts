import type { JsonMap } from '@/data/json'
import {
  existing,
  lenient,
  lenientList,
  map,
  record,
  text,
  truth,
  whole,
  type RecordOf,
} from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { maintenanceUrl } from '../maintenanceService'

/** Something broken, who repairs it, and what has come of it. */
export const RepairOrder = record({
  appointEndTime: lenient(text),
  appointTime: lenient(text),
  assetCode: lenient(text),
  assetId: lenient(text),
  assetName: lenient(text),
  assetStatus: lenient(whole),
  assetStatusName: lenient(text),
  checkImg: lenient(text),
  checkImgUrl: lenientList(text),
  checkRemark: lenient(text),
  /** Accepts the work in the state `forManager`. */
  checkUserId: lenient(text),
  createTime: lenient(text),
  /** Accepts the work in the state `forReporter`. */
  createUserId: lenient(text),
  createUserName: lenient(text),
  faultTypeId: lenient(text),
  faultTypeName: lenient(text),
  filePath: lenient(text),
  filePathUrl: lenientList(text),
  finishTime: lenient(text),
  finishUser: lenient(text),
  finishUserId: lenient(text),
  id: lenient(text),
  /** What the worker has handed in. */
  liveImg: lenient(text),
  liveImgUrl: lenientList(text),
  liveRemark: lenient(text),
  maintId: lenient(text),
  maintName: lenient(text),
  maintUserList: lenientList(map),
  phone: lenient(text),
  remark: lenient(text),
  repairCost: lenient(whole),
  reportId: lenient(text),
  reportName: lenient(text),
  /** One of `RepairState`. */
  state: lenient(whole),
  timeOut: lenient(truth),
  type: lenient(whole),
  updateTime: lenient(text),
  updateUserId: lenient(text),
  updateUserName: lenient(text),
  urgency: lenient(whole),
  urgencyName: lenient(text),
  userGroupId: lenient(text),
})
export type RepairOrder = RecordOf<typeof RepairOrder>

export const RepairState = { untaken: 0, inRepair: 1, forReporter: 2, forManager: 3, accepted: 4 } as const

/** Regular work on an asset, as its plan asks for it. */
export const UpkeepOrder = record({
  id: lenient(text),
  assetId: lenient(text),
  /** One of `UpkeepState`. */
  state: lenient(whole),
  startTime: lenient(text),
  endTime: lenient(text),
  assetInfo: lenient(
    record({ assetCode: lenient(text), assetName: lenient(text), statusName: lenient(text) }),
  ),
  assetMaintainPlan: lenient(record({ maintainTypeDesc: lenient(text), remark: lenient(text) })),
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

/** What the server wants to hear again with whatever changes a repair order. */
export const repairBody = (order: RepairOrder) => ({
  assetId: order.assetId,
  faultTypeId: order.faultTypeId,
  type: order.type,
  urgency: order.urgency,
  remark: order.remark,
  filePath: order.filePath,
  reportId: order.reportId,
  maintIds: order.maintUserList?.map(({ userId }) => userId ?? null) ?? null,
  appointTime: order.appointTime,
  appointEndTime: order.appointEndTime,
  userGroupId: order.userGroupId,
  repairCost: order.repairCost,
  id: order.id,
})
