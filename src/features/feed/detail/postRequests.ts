import { existing } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { noteCounts } from '../postCounts'
import { Post } from '../postRecords'

export async function fetchPostDetail(id: string) {
  const post = await apiPost('/v2/feed/status/detail', { data: { id }, read: existing(Post) })
  noteCounts([post])
  return post
}

export const removePost = (id: string) => apiPost('/v2/feed/status/remove', { data: { id }, removes: true })
