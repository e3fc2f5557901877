import { reportError } from '@/framework/reportError'
import { getStoredUserId } from '@/data/storedKeys'
import { updateLikeInAllFeeds } from './lists/feedLists'
import { likePost } from './lists/feedRequests'
import type { Post } from './postRecords'

type Likes = Pick<Post, 'isLike' | 'likes'>

/** The likes on their way, by user and post: what the server last accepted, and the request that follows the others. */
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
  const user = getStoredUserId()
  const isSameUser = () => user === getStoredUserId()
  const key = `${user} ${post.id}`
  const liked = post.isLike !== 1
  const state = pending.get(key) ?? {
    accepted: { isLike: post.isLike, likes: post.likes },
    last: Promise.resolve(),
  }
  pending.set(key, state)
  show(post, withLike(post, liked))

  const request = state.last
    .then(async () => {
      if (!isSameUser()) return
      await likePost(post.id ?? '', liked)
      state.accepted = withLike(state.accepted, liked)
    })
    .catch(reportError)
    .then(() => {
      if (state.last !== request) return
      pending.delete(key)
      if (isSameUser()) show(post, state.accepted)
    })
  state.last = request
  return request
}
