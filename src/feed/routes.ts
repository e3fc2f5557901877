import { removeRouteFromHistory } from '@/framework/navigation/routeHistory'
import { routes } from '@/framework/navigation/routes'
import { messageRoutes } from './messages/routes'

const [userHome, post, comment, videos, media, editor, drafts, own, search] = routes(
  { path: '/postsUser', page: () => import('./userHome/UserHomePage.vue') },
  { path: '/postsDetail', page: () => import('./detail/PostDetailPage.vue'), fromApp: ['detail'] },
  {
    path: '/postsCommentDetail',
    page: () => import('./comments/CommentDetailPage.vue'),
    guarded: true,
  },
  { path: '/mediaListPage', page: () => import('./videos/MediaListPage.vue'), fromApp: ['detail'] },
  { path: '/mediaPage', page: () => import('./activityMedia/MediaPage.vue'), fromApp: ['detail'] },
  { path: '/postsPublish', page: () => import('./editor/PostPublishPage.vue'), guarded: true },
  { path: '/postsDraft', page: () => import('./drafts/PostDraftsPage.vue'), guarded: true },
  { path: '/myPosts', page: () => import('./own/MyPostsPage.vue'), guarded: true },
  { path: '/search/home', page: () => import('./search/PostSearchPage.vue') },
)
export const feedRoutes = [
  userHome,
  post,
  comment,
  videos,
  media,
  editor,
  drafts,
  own,
  search,
  ...messageRoutes,
]

/** Does nothing for somebody who isn't known. */
export const openUserHome = (uid: string | null | undefined) => uid && void userHome.open({ uid })
/** To change a post that has been published. */
export const openPostEditor = (id: string) => editor.open({ id, isEdit: '1' })
/** To go on with a draft, or to write a new post. */
export const openPostDraft = (id?: string | null) => editor.open(id ? { id } : undefined)
export const openPostDrafts = () => drafts.open()
export const openOwnPosts = () => own.open()
export const openSearch = () => search.open()

/** A comment with all the answers to it. */
export const openCommentDetail = (postsId: string | null, commentId: string | null) =>
  comment.open({ postsId, commentId })

/** `detail` shows before the post itself has loaded. */
export const openPost = (input: { id: string | null; detail?: unknown }) => post.open(input)

/** The videos that follow one of a user's are that user's as well. There is only one such page. */
export function openVideos(input: { id: string | null; uid?: string | null; detail?: unknown }) {
  removeRouteFromHistory(videos.path)
  return videos.open(input)
}
