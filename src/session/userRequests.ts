/*
 * Loads and changes the signed-in user. Both functions note the stored user id before the request
 * and compare it afterwards, so that a late response does not reach the data of another user.
 */
import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { apiGet, apiPost } from '@/net/apiClient'
import { getStoredUserId } from '@/data/storedKeys'
import { userSession } from './session'
import { UserInfo } from './userRecords'

export async function fetchUserInfo(): Promise<UserInfo> {
  const userId = getStoredUserId()
  const user = UserInfo.fromJson(await apiGet('/v2/user/userInfo'))
  // The caller gets the loaded user even if the session no longer takes it.
  if (getStoredUserId() === userId) userSession.currentUser = user
  return user
}

/** `shown` has the values to display until the next load. */
export async function updateUserInfo(changes: Partial<UserInfo>, shown = changes) {
  const user = getStoredUserId()
  await apiPost('/v2/user/updateUserInfo', { data: UserInfo.make(changes), repeatable: true })
  if (getStoredUserId() !== user) return
  Object.assign(userSession.currentUser, shown)
  markUserInfoChanged()
}
