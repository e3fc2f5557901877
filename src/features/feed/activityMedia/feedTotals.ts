import { lenientAuthorship } from '@/data/authorship'
import { lenient, readFrom, readOnly, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

const Publisher = record({ nickName: lenient(text), avatarUrl: lenient(text) })

/** The video of an activity and its likes. */
export const FeedTotals = record({
  ...lenientAuthorship,
  bizType: lenient(whole),
  clickCount: lenient(text),
  clicks: lenient(whole),
  collectCount: lenient(text),
  collects: lenient(whole),
  id: lenient(text),
  isLike: lenient(whole),
  likeCount: lenient(whole),
  likes: lenient(whole),
  name: lenient(text),
  shopId: lenient(text),
  url: lenient(text),
  urlType: lenient(whole),
  userId: lenient(text),
  publisher: readFrom('user', readOnly(lenient(Publisher))),
  videoUrl: readOnly(lenient(text)),
})
export type FeedTotals = RecordOf<typeof FeedTotals>

export const fetchFeedTotals = (id: string) =>
  apiPost('/v1/total/feed/info', { data: { id }, read: FeedTotals })

export const likeFeedItem = (sid: string, liked: boolean) =>
  apiPost('/v1/total/feed/like', { data: { sid, type: liked ? 1 : 0 }, repeatable: true })
