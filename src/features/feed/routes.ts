import { removeRouteFromHistory } from '@/framework/navigation/routeHistory'
import type { Preview } from '@/framework/navigation/pageRoute'
import { routes } from '@/framework/navigation/routes'

export const feedPages = routes({
  userHome: { path: '/postsUser', page: () => import('./userHome/UserHomePage.vue') },
  post: { path: '/postsDetail', page: () => import('./detail/PostDetailPage.vue'), fromApp: ['detail'] },
  comment: {
    path: '/postsCommentDetail',
    page: () => import('./comments/CommentDetailPage.vue'),
    guarded: true,
  },
  videos: { path: '/mediaListPage', page: () => import('./videos/MediaListPage.vue'), fromApp: ['detail'] },
  media: { path: '/mediaPage', page: () => import('./activityMedia/MediaPage.vue'), fromApp: ['detail'] },
  editor: { path: '/postsPublish', page: () => import('./editor/PostPublishPage.vue'), guarded: true },
  drafts: { path: '/postsDraft', page: () => import('./drafts/PostDraftsPage.vue'), guarded: true },
  own: { path: '/myPosts', page: () => import('./own/MyPostsPage.vue'), guarded: true },
  search: { path: '/search/home', page: () => import('./search/PostSearchPage.vue') },
})

/** `preview` is the avatar and name, shown until the page has loaded. */
export const openUserHome = (uid: string | null | undefined, preview?: Preview) =>
  uid && void feedPages.userHome.open({ uid }, { preview })
export const openPostEditor = (id: string) => feedPages.editor.open({ id, isEdit: '1' })
/** Opens a draft or, without an id, a new post. */
export const openPostDraft = (id?: string | null) => feedPages.editor.open(id ? { id } : undefined)
export const openPostDrafts = () => feedPages.drafts.open()
export const openOwnPosts = () => feedPages.own.open()
export const openSearch = () => feedPages.search.open()

export const openCommentDetail = (postsId: string | null, commentId: string | null) =>
  feedPages.comment.open({ postsId, commentId })

/** `detail` is shown until the post has loaded. */
export const openPost = (input: { id: string | null; detail?: unknown }) => feedPages.post.open(input)

/** With a `uid`, only videos of that user follow. */
export function openVideos(input: { id: string | null; uid?: string | null; detail?: unknown }) {
  removeRouteFromHistory(feedPages.videos.path)
  return feedPages.videos.open(input)
}
