import { shallowReactive } from 'vue'
import { LatestFields } from '../LatestFields'
import type { PostComment } from '../postRecords'

const threads = new LatestFields<PostComment, 'replies' | 'replyComments'>(['replies', 'replyComments'])
const removed = shallowReactive(new Set<string | null>())

export const noteThreads = (comments: PostComment[]) => threads.update(comments)

export const threadOf = (comment: PostComment) => threads.of(comment)

/** Null for a comment that hasn't been loaded. */
export const repliesTo = (id: string) => threads.known(id)?.replies ?? null

export const threadLoadedAt = ({ id }: Pick<PostComment, 'id'>) => threads.timeOf(id)

export const addReply = ({ id }: PostComment, reply: PostComment) =>
  threads.change(id, ({ replies, replyComments }) => ({
    replies: (replies ?? 0) + 1,
    replyComments: [...(replyComments ?? []), reply],
  }))

export const dropReply = ({ id }: PostComment, reply: PostComment) =>
  threads.change(id, ({ replies, replyComments }) => ({
    replies: Math.max((replies ?? 0) - 1, 0),
    replyComments: (replyComments ?? []).filter(({ id }) => id !== reply.id),
  }))

/** Updates the replies below the comment after its whole thread was open. */
export const showFirstReplies = ({ id }: PostComment, replies: PostComment[]) =>
  threads.change(id, () => ({ replyComments: replies.slice(0, 2) }))

/** Every list then drops the comment. */
export const dropComment = ({ id }: PostComment) => void removed.add(id)
export const isRemoved = ({ id }: PostComment) => removed.has(id)
