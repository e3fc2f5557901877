import { getStoredUserId } from '@/data/storedKeys'
import { quoted } from '@/data/values'
import { sendOnce, type Shipment } from '@/framework/sendOnce'
import type { PostComment } from '../postRecords'
import { commentOnPost, fetchCommentReplies, fetchPostComments, replyToComment } from './commentRequests'

type OnKept = Shipment<PostComment>['onKept']

/** Comments on a post, once however often it is tried. An earlier version that has arrived too is `onKept`. */
export const sendComment = (postId: string, text: string, onKept?: OnKept) =>
  sendOnce({
    thing: `comment on ${postId}`,
    content: text,
    send: () => commentOnPost(postId, text),
    look: () => findOwn((cursor) => fetchPostComments(postId, cursor, many)),
    again: '另外发布',
    onKept,
  })

/** Answers a comment, or an answer to it that stands in the same thread. */
export const sendReply = (
  postId: string,
  threadId: string,
  answeredId: string,
  text: string,
  onKept?: OnKept,
) =>
  sendOnce({
    thing: `reply to ${answeredId}`,
    content: text,
    send: () => replyToComment(text, postId, answeredId),
    look: () => findOwn((cursor) => fetchCommentReplies(cursor, postId, threadId, many)),
    again: '另外发布',
    onKept,
  })

const many = 100

/** Where a new comment stands among the others is the server's affair, so all are looked through. */
async function findOwn(fetchPage: (cursor: string) => ReturnType<typeof fetchPostComments>) {
  const found: PostComment[] = []
  for (let cursor: string | null = '0'; cursor;) {
    const page = await fetchPage(cursor)
    found.unshift(...page.list.filter(({ uid, author }) => (uid ?? author?.userId) === getStoredUserId()))
    cursor = page.received ? page.nextCursor : null
  }
  return found.map((own) => ({
    content: own.content,
    createTime: own.createTime,
    answer: own,
    says: `${quoted(own.content)}刚才已经发布`,
  }))
}
