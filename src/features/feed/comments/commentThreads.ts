import { shallowReactive } from 'vue'
import { NewestFacts } from '../NewestFacts'
import type { PostComment } from '../postRecords'

const threads = new NewestFacts<PostComment, 'replies' | 'replyComments'>(['replies', 'replyComments'])
const removed = shallowReactive(new Set<string | null>())
export const noteThreads = (comments: PostComment[]) => threads.take(comments)

/** How many answers a comment has, and the first of them. */
export const threadOf = (comment: PostComment) => threads.of(comment)

/** As far as it is known; null for a comment that nobody has seen yet. */
export const repliesTo = (id: string) => threads.known(id)?.replies ?? null

export const threadLoadedAt = ({ id }: Pick<PostComment, 'id'>) => threads.timeOf(id)

export const addReply = ({ id }: PostComment, reply: PostComment) =>
  threads.change(id, ({ replies, replyComments }) => ({
    replies: (replies ?? 0) + 1,
    replyComments: [...(replyComments ?? []), reply],
  }))

/** Once the server has removed an answer. */
export const dropReply = ({ id }: PostComment, reply: PostComment) =>
  threads.change(id, ({ replies, replyComments }) => ({
    replies: Math.max((replies ?? 0) - 1, 0),
    replyComments: (replyComments ?? []).filter(({ id }) => id !== reply.id),
  }))

/** Whoever has seen a whole thread finds its beginning below the comment again. */
export const showFirstReplies = ({ id }: PostComment, replies: PostComment[]) =>
  threads.change(id, () => ({ replyComments: replies.slice(0, 2) }))

/** Once the server has removed a comment with all that stands below it. */
export const dropComment = ({ id }: PostComment) => void removed.add(id)
export const isRemoved = ({ id }: PostComment) => removed.has(id)
