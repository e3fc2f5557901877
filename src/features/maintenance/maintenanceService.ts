import { globalSettings } from '@/data/globalSettings'
import { each, lenient, record, text, whole, type RecordOf } from '@/data/records'
import { getStoredUserId } from '@/data/storedKeys'
import { apiGet, apiPost } from '@/net/apiClient'

/** The maintenance service has an address of its own; where none is given, the platform answers for it. */
export const maintenanceUrl = (path: string) => globalSettings.maintenanceBaseUrl + path

export const MaintenanceProfile = record({
  ...each(lenient(text), 'avatarUrl', 'bgdImg', 'nickName'),
  userRole: lenient(whole),
})
export type MaintenanceProfile = RecordOf<typeof MaintenanceProfile>

/** The signed-in user as the maintenance service knows them, with their role there. */
export const fetchMaintenanceProfile = () =>
  apiGet(maintenanceUrl(`/v2/user/profile/${encodeURIComponent(getStoredUserId())}`), {
    read: MaintenanceProfile,
  })

/** Managers see to it that others work; a higher role than the known ones is none of theirs. */
export const isManager = ({ userRole }: MaintenanceProfile) => userRole === 1 || userRole === 2

/** Reminds those who have a task to do. */
export const urgePendingTask = (id: string) =>
  apiPost(maintenanceUrl('/v2/asset/pending/urging'), { data: { id } })
