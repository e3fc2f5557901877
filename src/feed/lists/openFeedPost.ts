import type { Post } from '../postRecords'
import { openPost, openVideos } from '../routes'

export const isOfOneUser = (listTitle: string) => listTitle === '他人主页' || listTitle === '我的'

/** Opens a post of a list, and counts the view once the page is there. */
export function openFeedPost(post: Post, listTitle: string) {
  const input = { id: post.id, detail: post }
  if (post.mediasType === 1)
    void openVideos({ ...input, uid: isOfOneUser(listTitle) ? post.author?.userId : null })
  else void openPost(input)
  setTimeout(() => {
    post.views = (post.views ?? 0) + 1
    post.viewsStr = String(post.views)
  }, 100)
}
