import { shallowReactive } from 'vue'
import { markNewFollow, markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { OptimisticValues } from '@/framework/controllers/OptimisticValues'
import { addSessionListener } from '@/session/sessionListeners'
import { setFollow } from './followRequests'

/** 0: none; 1: the user follows the other one; 2: mutual; 3: the other one follows the user. */
type Relation = number | null | undefined

export const isFollowing = (relation: Relation) => relation === 1 || relation === 2
const isFollowed = (relation: Relation) => relation === 2 || relation === 3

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

/** Applies the user's own changes to the relation that a page has loaded. */
export function relationTo(userId: string, loaded: Relation) {
  if (follows.get(userId, isFollowing(loaded))) return isFollowed(loaded) ? 2 : 1
  return isFollowed(loaded) ? 3 : 0
}

export async function toggleFollow(userId: string, loaded: Relation) {
  if (userId) await follows.set(userId, !isFollowing(relationTo(userId, loaded)))
}
