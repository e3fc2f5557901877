import { getStoredUserId } from '@/data/storedKeys'
import { quoted } from '@/data/values'
import { sendOnce, type Shipment } from '@/framework/sendOnce'
import type { PostComment } from '../postRecords'
import { commentOnPost, fetchCommentReplies, fetchPostComments, replyToComment } from './commentRequests'

type OnKept = Shipment<PostComment>['onKept']

/** Comments on a post, once however often it is tried. Of an earlier version that stays there too `onKept` hears. */
export const sendComment = (postId: string, text: string, onKept?: OnKept) =>
  sendOnce({
    thing: `comment on ${postId}`,
    content: text,
    send: () => commentOnPost(postId, text),
    look: () => findOwn((cursor) => fetchPostComments(postId, cursor, many)),
    onKept,
  })

/** Answers a comment, or an answer to it that stands in the same thread. */
export const sendReply = (postId: string, thread: string, answered: string, text: string, onKept?: OnKept) =>
  sendOnce({
    thing: `reply to ${answered}`,
    content: text,
    send: () => replyToComment(text, postId, answered),
    look: () => findOwn((cursor) => fetchCommentReplies(cursor, postId, thread, many)),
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
