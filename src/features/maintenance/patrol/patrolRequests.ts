/*
 * Posts the requests about patrols, points and corrections below one path prefix. The fetching
 * functions go through `request`, which hands the client a reader that turns the answer into a
 * record. The saving functions go through `send`, which passes no reader.
 */
import { existing } from '@/data/records'
import { apiPost, type Reader } from '@/net/apiClient'
import type { idsOf } from '../assignment/teams'
import { maintenanceUrl } from '../maintenanceService'
import { InspectionMission, InspectionRectify, InspectionResult } from './patrolRecords'

const request = <T>(path: string, data: object, read: Reader<T>) =>
  apiPost(maintenanceUrl(`/v2/asset/inspection/${path}`), { data, read })
const send = (path: string, data: object) => apiPost(maintenanceUrl(`/v2/asset/inspection/${path}`), { data })

export const fetchInspectionMission = (id: string) =>
  request('mission/info', { id }, existing(InspectionMission))

/** Without a task, returns the pending result of the point. */
export const fetchInspectionResult = (pointNo: string, taskId: string | null) =>
  request('result/detailByCode', { pointNo, taskId }, existing(InspectionResult))

export const fetchInspectionRectify = (id: string) =>
  request('result/rectify', { id }, existing(InspectionRectify))

interface PointUpdate {
  assetCode: string
  id: string | null
  /**
   * Like `id`, this must be given even when it is null, whereas the optional fields below may be
   * left out by the caller.
   */
  state: number | null
  content: string
  userGroupId?: string | null
  maintIds?: ReturnType<typeof idsOf>
  filePath?: string
}
export const updateInspectionResult = (update: PointUpdate) => send('result/update', update)

export const saveInspectionRectify = (rectification: {
  resultId: string
  remark: string
  filePath?: string
}) => send('rectify/save', rectification)
