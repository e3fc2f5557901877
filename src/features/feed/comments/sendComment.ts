import { getStoredUserId } from '@/data/storedKeys'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import type { PostComment } from '../postRecords'
import { commentOnPost, fetchCommentReplies, fetchPostComments, replyToComment } from './commentRequests'

export const sendComment = (postId: string, text: string) =>
  sendOwn(
    ['comment', postId, text],
    () => commentOnPost(postId, text),
    (cursor) => fetchPostComments(postId, cursor, pageSize),
    text,
  )

export const sendReply = (postId: string, thread: string, repliedTo: string, text: string) =>
  sendOwn(
    ['reply', repliedTo, text],
    () => replyToComment(text, postId, repliedTo),
    (cursor) => fetchCommentReplies(cursor, postId, thread, pageSize),
    text,
  )

const pageSize = 100

/** Ids of comments whose response has arrived. Creation times are in minutes, too coarse to tell equal texts apart. */
const confirmed = new Set<string | null>()

async function sendOwn(
  what: string[],
  send: () => Promise<PostComment>,
  fetchPage: (cursor: string) => ReturnType<typeof fetchPostComments>,
  text: string,
) {
  const comment = await sendUnlessThere(what, {
    send,
    async find(isNew, ask) {
      const isSent = ({ id, uid, author, content, createTime }: PostComment) =>
        (uid ?? author?.userId) === getStoredUserId() &&
        content === text &&
        isNew(createTime) &&
        !confirmed.has(id)
      // A new comment can be on any page.
      for (let cursor: string | null = '0'; cursor;) {
        const page = await ask(() => fetchPage(cursor!))
        const found = page.list.find(isSent)
        if (found) return found
        cursor = page.received ? page.nextCursor : null
      }
    },
  })
  confirmed.add(comment.id)
  return comment
}
