import { reactive } from 'vue'
import { reloadIfVisible } from '@/framework/controllers/liveControllers'
import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { goWithSession } from '@/session/companions'
import { setFollow } from './followRequests'

/**
 * Between the user and another one, as the server numbers it: 0 none, 1 following, 2 mutual, 3 followed by the
 * other one.
 */
type Relation = number | null | undefined

export const isFollowing = (relation: Relation) => relation === 1 || relation === 2
const isFollowed = (relation: Relation) => relation === 2 || relation === 3

/**
 * Whom the user has begun or ceased to follow since the start of the app. What pages have loaded before stays as it
 * is, and is shown with this.
 */
const changes = reactive(new Map<string, boolean>())

/** The relation as it is now, from the one that a page has loaded. */
export function relationTo(userId: string, loaded: Relation) {
  if (!changes.has(userId)) return loaded ?? 0
  if (changes.get(userId)) return isFollowed(loaded) ? 2 : 1
  return isFollowed(loaded) ? 3 : 0
}

/** Follows the user, or no longer. That shows at once everywhere, and is taken back when it fails. */
export async function toggleFollow(userId: string, loaded: Relation) {
  if (!userId) return
  const before = changes.get(userId)
  const follows = !isFollowing(relationTo(userId, loaded))
  changes.set(userId, follows)
  try {
    await setFollow(userId, follows)
    markUserInfoChanged()
    // The user may be back on a page that counts the follows.
    reloadIfVisible()
  } catch (error) {
    // Unless it has been forgotten meanwhile.
    if (before !== undefined && changes.has(userId)) changes.set(userId, before)
    else changes.delete(userId)
    throw error
  }
}

export const forgetFollows = () => changes.clear()
goWithSession({ onSignOut: forgetFollows })
