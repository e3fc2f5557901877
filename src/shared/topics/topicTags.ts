import { id, record, readableItems, text, type RecordOf } from '@/data/records'
import { apiGet } from '@/net/apiClient'

export const TopicTag = record({ id, name: text })
export type TopicTag = RecordOf<typeof TopicTag>

const kinds = { activities: 2, posts: 3 }

export const fetchTopicTags = (kind: keyof typeof kinds) =>
  apiGet('/v1/feed/topic/tags', { params: { tagType: kinds[kind] } }).then(readableItems(TopicTag).read)
