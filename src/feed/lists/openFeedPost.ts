import { pages } from '@/framework/navigation/pageStack'
import { removeRouteFromHistory } from '@/framework/navigation/routeHistory'
import type { Post } from '../postRecords'

const videoPage = '/mediaListPage'

export const isOfOneUser = (listTitle: string) => listTitle === '他人主页' || listTitle === '我的'

/** Opens a post of a list, and counts the view once the page is there. */
export function openFeedPost(post: Post, listTitle: string) {
  const isVideo = post.mediasType === 1
  // The videos that follow one of a user's are that user's as well.
  const uid = isVideo && isOfOneUser(listTitle) ? { uid: post.author?.userId } : {}
  // There is only one page of videos.
  if (isVideo) removeRouteFromHistory(videoPage)
  void pages.open(isVideo ? videoPage : '/postsDetail', {
    parameters: { id: post.id, ...uid },
    arguments: { detail: post },
  })
  setTimeout(() => {
    post.views = (post.views ?? 0) + 1
    post.viewsStr = String(post.views)
  }, 100)
}
