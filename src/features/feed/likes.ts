import { OptimisticValues } from '@/framework/controllers/OptimisticValues'
import { addSessionListener } from '@/session/sessionListeners'
import { likeFeedItem } from './activityMedia/feedTotals'
import { likePost } from './lists/feedRequests'
import { askAboutPost } from './postChanges'
import { knownLikes } from './postCounts'
import type { Post } from './postRecords'

/** A post, or the video of an activity. */
export type Likeable = Pick<Post, 'id' | 'isLike' | 'likes'> & { isActivity?: boolean }

const ofPosts = new OptimisticValues<boolean>((id, liked) => askAboutPost(id, likePost(id, liked)))
const ofActivities = new OptimisticValues<boolean>(likeFeedItem)
const likesLike = ({ isActivity }: Likeable) => (isActivity ? ofActivities : ofPosts)

export function forgetLikes() {
  ofPosts.forget()
  ofActivities.forget()
}
addSessionListener({ onSignOut: forgetLikes })

/** As the server has told of it last. */
const told = (liked: Likeable) => (liked.isActivity ? liked : knownLikes(liked))

export const isLiked = (liked: Likeable) => likesLike(liked).get(liked.id ?? '', told(liked).isLike === 1)

/** How many like it, the user's own like as it is now. */
export const likesOf = (liked: Likeable) =>
  (told(liked).likes ?? 0) + Number(isLiked(liked)) - Number(told(liked).isLike === 1)

/** Likes it, or takes the like back. */
export async function toggleLike(liked: Likeable) {
  if (liked.id) await likesLike(liked).set(liked.id, !isLiked(liked))
}
