import { markMessagesRead } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { apiPost } from '@/net/apiClient'
import { authorship } from '@/data/authorship'
import { debugPrint } from '@/data/log'
import { cursorPage } from '@/data/paging'
import { id, lenient, lenientList, readOnly, record, text, whole, type RecordOf } from '@/data/records'
import { push } from '@/platform/push'
import { FeedAuthor } from '../postRecords'

export type MessageKind = 'comment' | 'follow' | 'like_status' | 'like_comment' | 'system'

export const FeedMessage = record({
  /** The text that was liked or commented on, or the text of a system message. */
  content: text,
  cover: text,
  ...authorship,
  fromUid: id,
  fromUser: FeedAuthor,
  id,
  isDelete: whole,
  isRead: whole,
  linkurl: text,
  /** Id of the post. */
  target: id,
  title: text,
  type: text,
  uid: id,
  /** The other user's comment. */
  replayContent: readOnly(lenient(text)),
  /** 1: the post is a video. */
  urlType: readOnly(lenient(whole)),
})
export type FeedMessage = RecordOf<typeof FeedMessage>

/** A summary of the messages of some kinds. */
export const MessageNotice = record({
  content: text,
  icon: text,
  id,
  schema: text,
  /** Number of unread messages. */
  statusCount: lenient(whole),
  title: text,
  totalCount: lenient(whole),
  types: lenientList(text),
  linkurl: readOnly(lenient(text)),
})
export type MessageNotice = RecordOf<typeof MessageNotice>

export const fetchMessageNotices = (cursor: string) =>
  apiPost('/v1/feed/msg/notify', { data: { count: 10, cursor }, read: cursorPage(MessageNotice) })

export const fetchFeedMessages = (cursor: string, types: MessageKind[]) =>
  apiPost('/v1/feed/msg/list', { data: { count: 20, cursor, types }, read: cursorPage(FeedMessage) })

export const removeFeedMessages = (ids: string[]) =>
  apiPost('/v1/feed/msg/removeByIds', { data: { ids }, removes: true })

/** 2 for the lists of comments, likes and follows, 3 for the others. */
type ReadOperation = 2 | 3

export async function markFeedMessagesRead(types: MessageKind[], op: ReadOperation = 3) {
  await apiPost('/v1/feed/msg/read', { data: { op, ids: null, types }, quiet: true })
  markMessagesRead()
  clearMessageBadges().catch(reportError)
}

async function clearMessageBadges() {
  debugPrint('----清除角标0')
  await Promise.all([push.setBadge(0), push.removeLauncherBadge()])
}
