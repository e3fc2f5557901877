import { pages } from '@/framework/navigation/pageStack'
import { removeRouteFromHistory } from '@/framework/navigation/routeHistory'
import type { Post } from '../postRecords'

const videoPage = '/mediaListPage'

/** The lists of one user's posts: the videos that follow an opened one are that user's as well. */
const listsOfOneUser = ['他人主页', '我的']

/** Opens a post of a list, and counts the view once the page is there. */
export function openFeedPost(post: Post, listTitle: string) {
  const isVideo = post.mediasType === 1
  const uid = isVideo && listsOfOneUser.includes(listTitle) ? { uid: post.author?.userId } : {}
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
