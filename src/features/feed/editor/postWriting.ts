import { pagingQueryJson } from '@/data/paging'
import { reportError } from '@/framework/reportError'
import { apiPost } from '@/net/apiClient'
import { fetchFeedPage } from '../lists/feedRequests'
import { Post } from '../postRecords'
import type { PostJson } from './postEntries'

/** The server has the post by now, so an answer that can't be read is no failure. */
function readSaved(json: unknown): Post | null {
  try {
    return Post.read(json)
  } catch (error) {
    reportError(error)
    return null
  }
}

export const savePost = (post: PostJson & { draftId?: string }) =>
  apiPost('/v2/feed/status/save', { data: post, read: readSaved })
export const updatePost = (post: PostJson & { id: string }) =>
  apiPost('/v2/feed/status/update', { data: post, read: readSaved })

/** The id of the user's newest post that is exactly this one. */
export async function findPublished(sent: PostJson) {
  const { list } = await fetchFeedPage('own', pagingQueryJson({ page: 1, pageSize: 10 }))
  const isSent = (post: Post) =>
    post.medias === sent.medias && (post.title ?? '') === sent.title && (post.content ?? '') === sent.content
  return list.find(isSent)?.id ?? null
}
