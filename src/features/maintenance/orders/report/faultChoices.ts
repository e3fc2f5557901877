import { any, asListT, lenient, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { maintenanceUrl } from '../../maintenanceService'

export const EmergencyLevel = record({ id: any, name: lenient(text) })
export type EmergencyLevel = RecordOf<typeof EmergencyLevel>

export const FaultType = record({ id: any, content: lenient(text) })
export type FaultType = RecordOf<typeof FaultType>

export const fetchEmergencyLevels = () =>
  apiPost(maintenanceUrl('/v2/asset/repair/order/emergencyLevel'), {
    data: {},
    read: (json) => asListT(EmergencyLevel, json) ?? [],
  })

export const fetchFaultTypes = () =>
  apiPost(maintenanceUrl('/v2/asset/fault/type/list'), {
    data: {},
    read: (json) => asListT(FaultType, json) ?? [],
  })
