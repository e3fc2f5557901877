import { existing } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { dropPostIfGone } from '../postChanges'
import { noteCounts } from '../postCounts'
import { Post } from '../postRecords'

export async function fetchPostDetail(id: string) {
  const request = apiPost('/v2/feed/status/detail', { data: { id }, read: existing(Post) })
  const post = await dropPostIfGone(id, request)
  noteCounts([post])
  return post
}

export const removePost = (id: string) => apiPost('/v2/feed/status/remove', { data: { id }, removes: true })
