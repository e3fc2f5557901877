import { apiGet } from '@/net/apiClient'
import { lenient, readableItems, record, text, whole, type RecordOf } from '@/data/records'

export const KeywordSearchHit = record({
  id: lenient(text),
  keyword: lenient(text),
  type: lenient(whole),
  url: lenient(text),
})
export type KeywordSearchHit = RecordOf<typeof KeywordSearchHit>

export const searchCommunityKeyword = (communityId: string, keyword: string, signal?: AbortSignal) =>
  apiGet('/v1/community/queryKeywordSearch', {
    params: { keyword, communityId },
    signal,
    read: readableItems(KeywordSearchHit).read,
  })
