import { reactive } from 'vue'
import type { Post } from './postRecords'

type Counts = Pick<Post, 'comments' | 'views' | 'viewsStr'>

/** The newest counts of the posts that have been read or commented on here, whatever older ones a page holds. */
const newest = reactive(new Map<string, Counts>())

const countsOf = (post: Post): Counts => newest.get(post.id ?? '') ?? post

export const commentsOf = (post: Post) => countsOf(post).comments ?? 0
export const viewsOf = (post: Post) => countsOf(post).viewsStr ?? '0'

const change = (post: Post, counts: Partial<Counts>) => {
  const { comments, views, viewsStr } = countsOf(post)
  if (post.id) newest.set(post.id, { comments, views, viewsStr, ...counts })
}

/** Once the server has taken comments, or removed some: a negative number. */
export const addComments = (post: Post, added: number) => change(post, { comments: commentsOf(post) + added })

export function countView(post: Post) {
  const views = (countsOf(post).views ?? 0) + 1
  change(post, { views, viewsStr: String(views) })
}

/** What the server has just sent is newer still. */
export function noteCounts(posts: Post[]) {
  for (const post of posts) if (post.id && newest.has(post.id)) change(post, post)
}
