import { id, list, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

export const ActivityTemplate = record({
  templatId: id,
  name: text,
  summary: text,
  type: whole,
  title: text,
  image: text,
  imageUrl: list(text),
  content: text,
  /** Comma-separated storage names of the pictures in `contentImageUrl`. */
  contentImage: text,
  contentImageUrl: list(text),
})
export type ActivityTemplate = RecordOf<typeof ActivityTemplate>

export const fetchActivityTemplate = () =>
  apiPost('/v2/activity/template', { data: {}, read: ActivityTemplate })
