import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { apiGet, apiPost } from '@/net/apiClient'
import { getStoredUserId } from '@/data/storedKeys'
import { userSession } from './session'
import { UserInfo } from './userRecords'

/** Reads the user's own account, which everything on the screen then shows. */
export async function fetchUserInfo(): Promise<UserInfo> {
  const asking = getStoredUserId()
  const user = UserInfo.fromJson(await apiGet('/v2/user/userInfo'))
  if (getStoredUserId() === asking) userSession.currentUser = user
  return user
}

/**
 * Changes the given fields of the account and nothing else. They show at once, as `shown` where that is another text than
 * the one that is sent.
 */
export async function updateUserInfo(changes: Partial<UserInfo>, shown = changes) {
  const user = getStoredUserId()
  await apiPost('/v2/user/updateUserInfo', { data: UserInfo.make(changes), showLoading: true })
  if (getStoredUserId() !== user) return
  Object.assign(userSession.currentUser, shown)
  markUserInfoChanged()
}
