import { getStoredUserId } from '@/data/storedKeys'
import { sendOnce } from '@/net/sendOnce'
import type { PostComment } from '../postRecords'
import { commentOnPost, fetchCommentReplies, fetchPostComments, replyToComment } from './commentRequests'

/** Comments on a post, once however often it is tried. */
export const sendComment = (postId: string, text: string) =>
  sendOnce({
    thing: `comment on ${postId}`,
    content: text,
    send: () => commentOnPost(postId, text),
    look: () => findOwn((cursor) => fetchPostComments(postId, cursor)),
  })

/** Answers a comment, or an answer to it that stands in the same thread. */
export const sendReply = (postId: string, threadId: string, answeredId: string, text: string) =>
  sendOnce({
    thing: `reply to ${answeredId}`,
    content: text,
    send: () => replyToComment(text, postId, answeredId),
    look: () => findOwn((cursor) => fetchCommentReplies(cursor, postId, threadId)),
  })

/** Where a new comment stands among the others is the server's affair. */
const mostPages = 20

async function findOwn(fetchPage: (cursor: string) => ReturnType<typeof fetchPostComments>) {
  const found: PostComment[] = []
  for (let cursor: string | null = '0', page = 0; cursor && page < mostPages; page++) {
    const { list, nextCursor } = await fetchPage(cursor)
    found.push(...list.filter(({ uid, author }) => (uid ?? author?.userId) === getStoredUserId()))
    cursor = nextCursor
  }
  return found.map((own) => ({ content: own.content, createTime: own.createTime, answer: own }))
}
