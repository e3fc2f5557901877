import { globalSettings } from '@/data/globalSettings'
import { getStoredUserId } from '@/data/storedKeys'
import { apiGet, apiPost } from '@/net/apiClient'
import { UserProfile } from '@/session/userRecords'

/** The maintenance service has an address of its own; where none is given, the platform answers for it. */
export const maintenanceUrl = (path: string) => globalSettings.maintenanceBaseUrl + path

/** The signed-in user as the maintenance service knows them, with their role there. */
export const fetchMaintenanceProfile = () =>
  apiGet(maintenanceUrl(`/v2/user/profile/${encodeURIComponent(getStoredUserId())}`), { read: UserProfile })

/** Managers see to it that others work; a higher role than the known ones is none of theirs. */
export const isManager = ({ userRole }: Pick<UserProfile, 'userRole'>) => userRole === 1 || userRole === 2

/** Reminds those who have a task to do. */
export const urgePendingTask = (id: string) =>
  apiPost(maintenanceUrl('/v2/asset/pending/urging'), { data: { id } })
