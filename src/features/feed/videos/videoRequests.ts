import { pagedData, type PageQuery } from '@/data/paging'
import { apiPost } from '@/net/apiClient'
import { noteCounts } from '../postCounts'
import { Post } from '../postRecords'

async function fetchVideos(path: string, data: PageQuery) {
  const { list } = await apiPost(`/v2/feed/status/${path}`, { data, read: pagedData(Post) })
  noteCounts(list)
  return list
}

export const fetchVideoRecommend = (id: string | null) =>
  fetchVideos('videoRecommend', { currentPage: 1, numPerPage: 3, query: { id } })

export const fetchUserVideos = (uid: string, currentPage: number) =>
  fetchVideos('others', { currentPage, numPerPage: 5, query: { uid, mediasType: 1 } })
