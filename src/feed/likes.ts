import { reportError } from '@/framework/reportError'
import { updateLikeInAllFeeds } from './lists/feedLists'
import { likePost } from './lists/feedRequests'
import type { Post } from './postRecords'

type Likes = Pick<Post, 'isLike' | 'likes'>

/** The posts whose likes are on their way: what the server last accepted, and the request that follows the others. */
const pending = new Map<string, { accepted: Likes; last: Promise<void> }>()

const withLike = ({ isLike, likes }: Likes, liked: boolean): Likes => ({
  isLike: liked ? 1 : 0,
  likes: (likes ?? 0) + Number(liked) - Number(isLike === 1),
})

function show(post: Post, { isLike, likes }: Likes) {
  Object.assign(post, { isLike, likes })
  updateLikeInAllFeeds(post.id, isLike, likes)
}

/**
 * Likes a post, or takes the like back. It shows everywhere at once; the requests go out one after the other, and
 * when they are over, what the server has accepted is what shows.
 */
export function toggleLike(post: Post) {
  const id = post.id ?? ''
  const liked = post.isLike !== 1
  const state = pending.get(id) ?? {
    accepted: { isLike: post.isLike, likes: post.likes },
    last: Promise.resolve(),
  }
  pending.set(id, state)
  show(post, withLike(post, liked))

  const request = state.last
    .then(() => likePost(id, liked))
    .then(() => void (state.accepted = withLike(state.accepted, liked)))
    .catch(reportError)
    .then(() => {
      if (state.last !== request) return
      pending.delete(id)
      show(post, state.accepted)
    })
  state.last = request
  return request
}
