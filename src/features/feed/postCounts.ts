/*
 * Keeps the latest counts of posts by id, outside the posts themselves. Loaded posts update them
 * through `noteCounts`, local actions adjust them, and the reading functions give the same numbers
 * wherever a post appears.
 */
import { addSessionListener } from '@/session/sessionListeners'
import { LatestFields } from './LatestFields'
import type { Post } from './postRecords'

const keys = ['likes', 'isLike', 'comments', 'views', 'viewsStr'] as const
const counts = new LatestFields<Post, (typeof keys)[number]>(keys)

export const noteCounts = (posts: Post[]) => counts.update(posts)

// `isLike` depends on the user.
addSessionListener({ onSignOut: () => counts.forget() })

/**
 * Without known counts for the id, the post's own values are used.
 */
export const knownLikes = (post: Pick<Post, 'id' | 'likes' | 'isLike'>) => counts.known(post.id) ?? post
export const commentsOf = (post: Post) => counts.of(post).comments ?? 0
export const countsLoadedAt = (postId: string) => counts.timeOf(postId)
export const viewsOf = (post: Post) => counts.of(post).viewsStr ?? '0'

/** `added` is negative for removed comments. */
export const addComments = (postId: string | null, added: number) =>
  counts.change(postId, ({ comments }) => ({ comments: Math.max((comments ?? 0) + added, 0) }))

/**
 * Number and text change together: 41 views become 42 and "42". Missing views count as 0.
 */
export const countView = (postId: string | null) =>
  counts.change(postId, ({ views }) => ({ views: (views ?? 0) + 1, viewsStr: String((views ?? 0) + 1) }))
