import { shallowReactive, shallowRef } from 'vue'
import { unfollowed } from '@/features/account/follows/followRelation'
import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { whenGone } from '@/net/whenGone'
import { addSessionListener } from '@/session/sessionListeners'
import { feedKinds, type FeedKind } from './lists/feedKinds'
import type { Post } from './postRecords'

/** Until then a list of the server may still lack a new post. */
const longestDelay = 5 * 60_000

/** What the user has published, the newest first. Every list of posts follows it. */
export const published = shallowRef<{ post: Post; at: number }[]>([])
const removed = shallowReactive(new Set<string | null>())

/**
 * The editor calls this with the post that the server has answered with, whether it is new or was edited, before it
 * leaves for the home. The post is then the first in 关注 and 我的, seen before or not, and shows its new text in all
 * other lists.
 */
export function tellOfPublishedPost(post: Post) {
  published.value = [
    { post, at: Date.now() },
    ...published.value.filter((known) => known.post.id !== post.id),
  ]
  markUserInfoChanged()
}

/** Takes a post of the user's from all lists, once the server has removed it. */
export function tellOfRemovedPost(id: string | null) {
  removed.add(id)
  markUserInfoChanged()
}

/** Whatever is asked about a post: if the server knows that no more, it leaves all lists. */
export const askAboutPost = <T>(id: string | null, answer: Promise<T>) =>
  whenGone(answer, () => removed.add(id))

export const forgetPublished = () => void (published.value = [])
addSessionListener({ onSignOut: forgetPublished })

/** Whether a post has left a list since the server sent it. */
export const hasLeft = (kind: FeedKind, { id, author }: Post) =>
  removed.has(id) || (feedKinds[kind].isOfFollowed && unfollowed.has(author?.userId ?? ''))

/** What the user has published of late, the newest first. */
export const newPosts = () =>
  published.value
    .filter(({ post, at }) => Date.now() - at < longestDelay && !removed.has(post.id))
    .map(({ post }) => post)
