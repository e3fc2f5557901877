/*
 * Fetches pages of posts for a feed kind and sends likes.
 */
import { pagedData, type PageQuery } from '@/data/paging'
import { apiPost } from '@/net/apiClient'
import { noteCounts } from '../postCounts'
import { Post } from '../postRecords'
import { feedKinds, type FeedKind } from './feedKinds'

export const readPosts = pagedData(Post)

export async function fetchFeedPage(kind: FeedKind, query: PageQuery, read = readPosts) {
  const page = await apiPost(`/v2/feed/status/${feedKinds[kind].path}`, { data: query, read })
  // Runs only after a successful response, so a failed request leaves the shared counts as they
  // were.
  noteCounts(page.list)
  return page
}

export const likePost = (id: string, liked: boolean) =>
  apiPost('/v1/feed/status/like', { data: { sid: id, type: liked ? 1 : 0 }, repeatable: true })
