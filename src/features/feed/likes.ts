import { SentValues } from '@/framework/controllers/SentValues'
import { goWithSession } from '@/session/companions'
import { likeFeedItem } from './activityMedia/feedTotals'
import { likePost } from './lists/feedRequests'
import type { Post } from './postRecords'

/** A post, or the video of an activity. */
export type Likeable = Pick<Post, 'id' | 'isLike' | 'likes'> & { isActivity?: boolean }

const activities = new Set<string>()
const likes = new SentValues<boolean>((id, liked) =>
  activities.has(id) ? likeFeedItem(id, liked) : likePost(id, liked),
)
export const forgetLikes = () => likes.forget()
goWithSession({ onSignOut: forgetLikes })

export const isLiked = ({ id, isLike }: Likeable) => likes.get(id ?? '', isLike === 1)

/** How many like it, the user's own like as it is now. */
export const likesOf = (liked: Likeable) =>
  (liked.likes ?? 0) + Number(isLiked(liked)) - Number(liked.isLike === 1)

/** Likes it, or takes the like back. */
export async function toggleLike(liked: Likeable) {
  if (!liked.id) return
  if (liked.isActivity) activities.add(liked.id)
  await likes.set(liked.id, !isLiked(liked))
}
