import { shallowReactive } from 'vue'
import { markNewFollow, markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { OptimisticValues } from '@/framework/controllers/OptimisticValues'
import { addSessionListener } from '@/session/sessionListeners'
import { setFollow } from './followRequests'

/**
 * Between the user and another one, as the server numbers it: 0 none, 1 following, 2 mutual, 3 followed by the
 * other one.
 */
type Relation = number | null | undefined

export const isFollowing = (relation: Relation) => relation === 1 || relation === 2
const isFollowed = (relation: Relation) => relation === 2 || relation === 3

/** Whom the user has ceased to follow, as the server knows. */
export const unfollowed = shallowReactive(new Set<string>())

const follows = new OptimisticValues<boolean>(async (userId, follows) => {
  await setFollow(userId, follows)
  unfollowed[follows ? 'delete' : 'add'](userId)
  markUserInfoChanged()
  if (follows) markNewFollow()
})
export function forgetFollows() {
  follows.forget()
  unfollowed.clear()
}
addSessionListener({ onSignOut: forgetFollows })

/** The relation as it is now, from the one that a page has loaded. */
export function relationTo(userId: string, loaded: Relation) {
  if (follows.get(userId, isFollowing(loaded))) return isFollowed(loaded) ? 2 : 1
  return isFollowed(loaded) ? 3 : 0
}

/** Follows the user, or no longer. */
export async function toggleFollow(userId: string, loaded: Relation) {
  if (userId) await follows.set(userId, !isFollowing(relationTo(userId, loaded)))
}
