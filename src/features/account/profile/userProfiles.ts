import { apiGet } from '@/net/apiClient'
import { isJsonMap } from '@/data/json'
import { KeyValueStore } from '@/data/keyValueStore'
import { getStoredUserId } from '@/data/storedKeys'
import { UserProfile } from '@/session/userRecords'

const ownPath = '/v2/user/profile'

/** Among the values that are in memory at the start: the response cache would come too late for the first frame. */
const knownKey = 'ownProfile'

/** What the server sends of the user's own profile and no cache may keep. */
const secrets = ['password', 'salt', 'idCard', 'uToken']

/** The profile of a user, or the signed-in user's own, which is kept for the next start. */
export async function fetchUserProfile(userId?: string): Promise<UserProfile | null> {
  if (userId) return UserProfile.fromJson(await apiGet(`${ownPath}/${encodeURIComponent(userId)}`))
  const asking = getStoredUserId()
  const answer = await apiGet(ownPath)
  if (!isJsonMap(answer)) return null
  const profile = UserProfile.fromJson(answer.user)
  if (getStoredUserId() === asking) {
    const kept = Object.entries(answer.user as object).filter(([key]) => !secrets.includes(key))
    void KeyValueStore.setJson(knownKey, Object.fromEntries(kept))
  }
  return profile
}

/** The signed-in user's own profile as it was last known. */
export function readKnownProfile() {
  const known = KeyValueStore.getJson(knownKey, UserProfile.read)
  return known?.userId && known.userId === getStoredUserId() ? known : null
}
