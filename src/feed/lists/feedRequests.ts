import { apiPost } from '@/net/apiClient'
import { pagedData, type PageQuery } from '@/data/paging'
import { Post } from '../postRecords'

/** The title of a list says which posts it holds. Any other one is the name of the city around the phone. */
const paths: Record<string, string> = {
  推荐: '/v2/feed/status/recommend',
  搜索: '/v2/feed/status/recommend',
  视频: '/v2/feed/status/video',
  关注: '/v2/feed/status/follow',
  他人主页: '/v2/feed/status/others',
  我的: '/v2/feed/status/myPage',
}
const cityPath = '/v2/feed/status/city'

interface FeedPageOptions {
  /** As of `apiPost`. */
  cacheMode?: boolean
  signal?: AbortSignal
}

export const fetchFeedPage = async (title: string, query: PageQuery, options: FeedPageOptions = {}) => {
  const answer = await apiPost(paths[title] ?? cityPath, { data: query, ...options })
  return pagedData(Post)(answer).list
}

export const likePost = (id: string, liked: boolean) =>
  apiPost('/v1/feed/status/like', { data: { sid: id, type: liked ? 1 : 0 } })
