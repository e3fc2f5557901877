/*
 * Opens a post from a list as a video or an ordinary page, handing over the loaded post.
 */
import type { Post } from '../postRecords'
import { countView } from '../postCounts'
import { openPost, openVideos } from '../routes'
import { feedKinds, type FeedKind } from './feedKinds'

/** Counts the view once the page is open. */
export function openFeedPost(post: Post, kind: FeedKind) {
  const input = { id: post.id, detail: post }
  // Only lists of one user pass the author's id.
  if (post.mediasType === 1)
    void openVideos({ ...input, uid: feedKinds[kind].isOfOneUser ? post.author?.userId : null })
  else void openPost(input)
  setTimeout(() => countView(post.id), 100)
}
