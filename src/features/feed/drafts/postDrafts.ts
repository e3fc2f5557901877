import { pagedData, type PageQuery } from '@/data/paging'
import { any, existing, id, lenient, readableItems, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { Activity } from '@/shared/activities/activityRecords'
import type { PostJson } from '../editor/postEntries'

export const PostDraft = record({
  activities: readableItems(Activity),
  content: lenient(text),
  cover: lenient(text),
  id: lenient(id),
  mediasType: lenient(whole),
  mediasVOs: readableItems(text),
  showTime: lenient(text),
  title: lenient(text),
  topicIds: readableItems(id),
  zone: any,
})
export type PostDraft = RecordOf<typeof PostDraft>

const path = '/v2/feed/statusDraft'

export const fetchPostDraftPage = (query: PageQuery) =>
  apiPost(`${path}/page`, { data: query, read: pagedData(PostDraft) })
export const fetchPostDraft = (id: string) =>
  apiPost(`${path}/detail`, { data: { id }, read: existing(PostDraft) })

export const createPostDraft = (post: PostJson) => apiPost(`${path}/save`, { data: post })
export const updatePostDraft = (post: PostJson & { id: string }) => apiPost(`${path}/update`, { data: post })
export const removePostDraft = (id: string | null) =>
  apiPost(`${path}/remove`, { data: { id }, removes: true, read: (isRemoved) => isRemoved === true })
