import { pagedData, type PageQuery } from '@/data/paging'
import { apiPost } from '@/net/apiClient'
import { noteCounts } from '../postCounts'
import { Post } from '../postRecords'

const paths = {
  recommended: 'recommend',
  search: 'recommend',
  videos: 'video',
  followed: 'follow',
  /** Another user's, by "uid". */
  ofUser: 'others',
  own: 'myPage',
  /** Of the city around the phone. */
  city: 'city',
}
/** Which posts a list holds. */
export type FeedKind = keyof typeof paths

export const isOfOneUser = (kind: FeedKind) => kind === 'ofUser' || kind === 'own'

export const readPosts = pagedData(Post)

export async function fetchFeedPage(kind: FeedKind, query: PageQuery, read = readPosts) {
  const page = await apiPost(`/v2/feed/status/${paths[kind]}`, { data: query, read })
  noteCounts(page.list)
  return page
}

export const likePost = (id: string, liked: boolean) =>
  apiPost('/v1/feed/status/like', { data: { sid: id, type: liked ? 1 : 0 } })
