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

/** Something that another user has done, or that the platform tells. */
export const FeedMessage = record({
  /** What the message is about: the text that was liked or commented on, or the platform's own. */
  content: text,
  /** The picture of the post. */
  cover: text,
  ...authorship,
  fromUid: id,
  fromUser: FeedAuthor,
  id,
  isDelete: whole,
  isRead: whole,
  linkurl: text,
  /** The post. */
  target: id,
  title: text,
  /** A `MessageKind`. */
  type: text,
  uid: id,
  /** What the other user has written. */
  replayContent: readOnly(lenient(text)),
  /** 1: the post is a video. */
  urlType: readOnly(lenient(whole)),
})
export type FeedMessage = RecordOf<typeof FeedMessage>

/** Messages of some kinds as one entry. */
export const MessageNotice = record({
  content: text,
  icon: text,
  id,
  schema: text,
  /** How many are unread. */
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

/** 2 is for a list of one kind, 3 for all others. */
type ReadOperation = 2 | 3

/** The user has seen all messages of these kinds. */
export async function markFeedMessagesRead(types: MessageKind[], op: ReadOperation = 3) {
  await apiPost('/v1/feed/msg/read', { data: { op, ids: null, types }, quiet: true })
  markMessagesRead()
  clearMessageBadges().catch(reportError)
}

async function clearMessageBadges() {
  debugPrint('----清除角标0')
  await Promise.all([push.setBadge(0), push.removeLauncherBadge()])
}
