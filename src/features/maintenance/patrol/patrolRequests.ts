import { existing } from '@/data/records'
import { apiPost, type Reader } from '@/net/apiClient'
import type { idsOf } from '../assignment/teams'
import { maintenanceUrl } from '../maintenanceService'
import { InspectionMission, InspectionRectify, InspectionResult } from './patrolRecords'

const ask = <T>(path: string, data: object, read: Reader<T>) =>
  apiPost(maintenanceUrl(`/v2/asset/inspection/${path}`), { data, read })
const send = (path: string, data: object) => apiPost(maintenanceUrl(`/v2/asset/inspection/${path}`), { data })

export const fetchInspectionMission = (id: string) => ask('mission/info', { id }, existing(InspectionMission))

/** A point of a task by its number; without a task, the one that waits at the point. */
export const fetchInspectionResult = (pointNo: string, taskId: string | null) =>
  ask('result/detailByCode', { pointNo, taskId }, existing(InspectionResult))

export const fetchInspectionRectify = (id: string) =>
  ask('result/rectify', { id }, existing(InspectionRectify))

interface PointAnswer {
  /** The point's number. */
  assetCode: string
  id: string | null
  state: number | null
  content: string
  /** Who puts it right, where something has to be. */
  userGroupId?: string | null
  maintIds?: ReturnType<typeof idsOf>
  filePath?: string
}
export const updateInspectionResult = (answer: PointAnswer) => send('result/update', answer)

export const saveInspectionRectify = (rectification: {
  resultId: string
  remark: string
  filePath?: string
}) => send('rectify/save', rectification)
