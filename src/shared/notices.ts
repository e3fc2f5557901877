import { lenientAuthorship } from '@/data/authorship'
import { apiPost } from '@/net/apiClient'
import { any, existing, id, lenient, readableItems, record, text, whole, type RecordOf } from '@/data/records'

export const NoticeBoardItem = record({
  ...lenientAuthorship,
  /** HTML. */
  content: lenient(text),
  expTimeEnd: any,
  expTimeStart: any,
  groups: lenient(text),
  id: lenient(id),
  onTop: lenient(whole),
  projectId: lenient(id),
  status: lenient(whole),
  title: lenient(text),
  type: lenient(whole),
  typeName: lenient(text),
  words: lenient(text),
})
export type NoticeBoardItem = RecordOf<typeof NoticeBoardItem>

export const fetchNoticeBoardList = (communityId: string) =>
  apiPost('/v1/noticeboard/list', {
    data: { type: 1, communityId },
    read: readableItems(NoticeBoardItem).read,
  })

export const fetchNoticeBoardInfo = (id: string) =>
  apiPost('/v1/noticeboard/info', { data: { id }, read: existing(NoticeBoardItem) })
