/*
 * Shows a like at once and sends it afterwards. Posts and activities have separate stores, since
 * their ids may coincide and their requests differ. The shown number is the known one corrected by
 * the user's change: 7 likes with `isLike` 0 become 7 + 1 - 0 = 8 after a like, and 7 with
 * `isLike` 1 become 7 + 0 - 1 = 6 after it is withdrawn.
 */
import { OptimisticValues } from '@/framework/controllers/OptimisticValues'
import { addSessionListener } from '@/session/sessionListeners'
import { likeFeedItem } from './activityMedia/feedTotals'
import { likePost } from './lists/feedRequests'
import { dropPostIfGone } from './postChanges'
import { knownLikes } from './postCounts'
import type { Post } from './postRecords'

export type Likeable = Pick<Post, 'id' | 'isLike' | 'likes'> & { isActivity?: boolean }

const ofPosts = new OptimisticValues<boolean>((id, liked) => dropPostIfGone(id, likePost(id, liked)))
const ofActivities = new OptimisticValues<boolean>(likeFeedItem)
const valuesFor = ({ isActivity }: Likeable) => (isActivity ? ofActivities : ofPosts)

addSessionListener({
  onSignOut() {
    ofPosts.forget()
    ofActivities.forget()
  },
})

/**
 * For posts, the shared counts are used instead of the fields of this object, so that copies in
 * several lists agree.
 */
const latest = (liked: Likeable) => (liked.isActivity ? liked : knownLikes(liked))

export const isLiked = (liked: Likeable) => valuesFor(liked).get(liked.id ?? '', latest(liked).isLike === 1)

/** Includes the user's own change that is still being sent. */
export const likesOf = (liked: Likeable) =>
  (latest(liked).likes ?? 0) + Number(isLiked(liked)) - Number(latest(liked).isLike === 1)

export async function toggleLike(liked: Likeable) {
  // Without an id there is nothing to send, and the call ends without effect.
  if (liked.id) await valuesFor(liked).set(liked.id, !isLiked(liked))
}
