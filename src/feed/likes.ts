import { SentValues } from '@/framework/controllers/SentValues'
import { goWithSession } from '@/session/companions'
import { likePost } from './lists/feedRequests'
import type { Post } from './postRecords'

const likes = new SentValues<boolean>(likePost)
export const forgetLikes = () => likes.forget()
goWithSession({ onSignOut: forgetLikes })

export const isLiked = ({ id, isLike }: Post) => likes.get(id ?? '', isLike === 1)

/** How many like a post, the user's own like as it is now. */
export const likesOf = (post: Post) => (post.likes ?? 0) + Number(isLiked(post)) - Number(post.isLike === 1)

/** Likes a post, or takes the like back. */
export async function toggleLike(post: Post) {
  if (post.id) await likes.set(post.id, !isLiked(post))
}
