import { cursorPage } from '@/data/paging'
import { apiPost } from '@/net/apiClient'
import { PostComment } from '../postRecords'

const defaultCount = 5

const readPage = cursorPage(PostComment)

export const fetchPostComments = (sid: string, cursor: string, count = defaultCount) =>
  apiPost('/v1/feed/comment/list', { data: { sid, cursor, count }, read: readPage })

export const fetchCommentReplies = (cursor: string, sid: string, topCid: string, count = defaultCount) =>
  apiPost('/v1/feed/comment/replyList', {
    data: { count, cursor, sid, topCid, secretKey: '' },
    read: readPage,
  })

export const fetchSingleComment = (id: string, sid: string) =>
  apiPost('/v1/feed/comment/singleComment', { data: { sid, id }, read: PostComment })

export const commentOnPost = (sid: string, content: string) =>
  apiPost('/v1/feed/comment/comment', { data: { sid, content }, read: PostComment })

export const replyToComment = (content: string, sid: string, replyId: string) =>
  apiPost('/v1/feed/comment/reComment', {
    data: { sid, content, replyId, secretKey: '' },
    read: PostComment,
  })

export const removeComment = (cid: string) =>
  apiPost('/v1/feed/comment/remove', { data: { cid, secretKey: '' }, removes: true })
