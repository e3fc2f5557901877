import { globalSettings } from '@/data/globalSettings'
import { each, lenient, record, text, whole, type RecordOf } from '@/data/records'
import { getStoredUserId } from '@/data/storedKeys'
import { apiGet, apiPost } from '@/net/apiClient'

/** The maintenance service has its own address. Without one, requests go to the platform. */
export const maintenanceUrl = (path: string) => globalSettings.maintenanceBaseUrl + path

export const MaintenanceProfile = record({
  ...each(lenient(text), 'avatarUrl', 'bgdImg', 'nickName'),
  userRole: lenient(whole),
})
export type MaintenanceProfile = RecordOf<typeof MaintenanceProfile>

export const fetchMaintenanceProfile = () =>
  apiGet(maintenanceUrl(`/v2/user/profile/${encodeURIComponent(getStoredUserId())}`), {
    read: MaintenanceProfile,
  })

/** Unknown roles above 2 aren't managers. */
export const isManager = ({ userRole }: MaintenanceProfile) => userRole === 1 || userRole === 2

export const urgePendingTask = (id: string) =>
  apiPost(maintenanceUrl('/v2/asset/pending/urging'), { data: { id } })
