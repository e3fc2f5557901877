import { NewestFacts } from './NewestFacts'
import type { Post } from './postRecords'

const counts = new NewestFacts<Post, 'comments' | 'views' | 'viewsStr'>(['comments', 'views', 'viewsStr'])
export const noteCounts = (posts: Post[]) => counts.take(posts)

export const commentsOf = (post: Post) => counts.of(post).comments ?? 0
export const viewsOf = (post: Post) => counts.of(post).viewsStr ?? '0'

/** Once the server has taken comments, or removed some: a negative number. */
export const addComments = (postId: string | null, added: number) =>
  counts.change(postId, ({ comments }) => ({ comments: Math.max((comments ?? 0) + added, 0) }))

export const countView = (postId: string | null) =>
  counts.change(postId, ({ views }) => ({ views: (views ?? 0) + 1, viewsStr: String((views ?? 0) + 1) }))
