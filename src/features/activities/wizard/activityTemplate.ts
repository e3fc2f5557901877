import { id, list, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

/** An activity written in advance, to begin with. */
export const ActivityTemplate = record({
  templatId: id,
  name: text,
  summary: text,
  type: whole,
  title: text,
  image: text,
  imageUrl: list(text),
  content: text,
  /** The names of its pictures, with commas between them. */
  contentImage: text,
  contentImageUrl: list(text),
})
export type ActivityTemplate = RecordOf<typeof ActivityTemplate>

export const fetchActivityTemplate = () =>
  apiPost('/v2/activity/template', { data: {}, read: ActivityTemplate })
