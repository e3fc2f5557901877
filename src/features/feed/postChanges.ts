import { shallowReactive, shallowRef } from 'vue'
import { unfollowed } from '@/features/account/follows/followRelation'
import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { whenGone } from '@/net/whenGone'
import { addSessionListener } from '@/session/sessionListeners'
import { feedKinds, type FeedKind } from './lists/feedKinds'
import type { Post } from './postRecords'

/** In ms. How long the server's lists may lack a new post. */
const longestDelay = 5 * 60_000

/** The newest first. */
export const published = shallowRef<{ post: Post; at: number }[]>([])
const removed = shallowReactive(new Set<string | null>())

/** Updates all lists with a new or edited post. It becomes the first in 关注 and 我的. */
export function showPublishedPost(post: Post) {
  published.value = [
    { post, at: Date.now() },
    ...published.value.filter((known) => known.post.id !== post.id),
  ]
  markUserInfoChanged()
}

export function dropRemovedPost(id: string | null) {
  removed.add(id)
  markUserInfoChanged()
}

export const dropPostIfGone = <T>(id: string | null, response: Promise<T>) =>
  whenGone(response, () => removed.add(id))

export const forgetPublished = () => void (published.value = [])
addSessionListener({ onSignOut: forgetPublished })

export const isGoneFrom = (kind: FeedKind, { id, author }: Post) =>
  removed.has(id) || (feedKinds[kind].isOfFollowed && unfollowed.has(author?.userId ?? ''))

export const newPosts = () =>
  published.value
    .filter(({ post, at }) => Date.now() - at < longestDelay && !removed.has(post.id))
    .map(({ post }) => post)
