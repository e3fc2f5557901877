import { reportError } from '@/framework/reportError'
import { withRequestDefaults } from '@/net/requestDefaults'
import { fetchPostDetail } from '../detail/postRequests'
import { addComments, countsLoadedAt } from '../postCounts'
import type { PostComment } from '../postRecords'
import { fetchSingleComment } from './commentRequests'
import { addReply, noteThreads, threadLoadedAt } from './commentThreads'

/** For a post that was loaded later, only the server knows whether its count includes the comments. */
export function countComments(postId: string, added: number, since: number) {
  if (!added) return
  if (countsLoadedAt(postId) <= since) addComments(postId, added)
  else void loadQuietly(() => fetchPostDetail(postId))
}

export function countReply(postId: string, thread: PostComment, reply: PostComment, since: number) {
  if (threadLoadedAt(thread) <= since) addReply(thread, reply)
  else void loadQuietly(async () => noteThreads([await fetchSingleComment(thread.id ?? '', postId)]))
  countComments(postId, 1, since)
}

const loadQuietly = (ask: () => Promise<unknown>) =>
  withRequestDefaults({ quiet: true }, ask).catch(reportError)
