import { existing } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { askAboutPost } from '../postChanges'
import { noteCounts } from '../postCounts'
import { Post } from '../postRecords'

export async function fetchPostDetail(id: string) {
  const asked = apiPost('/v2/feed/status/detail', { data: { id }, read: existing(Post) })
  const post = await askAboutPost(id, asked)
  noteCounts([post])
  return post
}

export const removePost = (id: string) => apiPost('/v2/feed/status/remove', { data: { id }, removes: true })
