/*
 * Fetches user profiles and stores the user's own one, so that the next start can show it before
 * the server answers.
 */
import { apiGet } from '@/net/apiClient'
import { isJsonMap } from '@/data/json'
import { KeyValueStore } from '@/data/keyValueStore'
import { getStoredUserId } from '@/data/storedKeys'
import { UserProfile } from '@/session/userRecords'

const ownPath = '/v2/user/profile'

/** In the key-value store, because the response cache opens too late for the first frame. */
const knownKey = 'ownProfile'

/**
 * Left out of the stored copy only. The returned profile is read from the whole response.
 */
const secrets = ['password', 'salt', 'idCard', 'uToken']

export async function fetchUserProfile(userId?: string): Promise<UserProfile | null> {
  if (userId) return UserProfile.fromJson(await apiGet(`${ownPath}/${encodeURIComponent(userId)}`))
  const user = getStoredUserId()
  const response = await apiGet(ownPath)
  if (!isJsonMap(response)) return null
  const profile = UserProfile.fromJson(response.user)
  // If another user has signed in during the request, the profile is returned but not stored.
  if (getStoredUserId() === user) {
    const kept = Object.entries(response.user as object).filter(([key]) => !secrets.includes(key))
    void KeyValueStore.setJson(knownKey, Object.fromEntries(kept))
  }
  return profile
}

export function readKnownProfile() {
  const known = KeyValueStore.getJson(knownKey, UserProfile.read)
  // A profile without a user id, or with another user's, counts as unknown.
  return known?.userId && known.userId === getStoredUserId() ? known : null
}
