import { routes } from '@/framework/navigation/routes'

const [comments, follows, likes, system, notice, ...centre] = routes(
  { path: '/messageComment', page: () => import('./CommentMessagesPage.vue') },
  { path: '/messageFollow', page: () => import('./FollowMessagesPage.vue') },
  { path: '/messageLike', page: () => import('./LikeMessagesPage.vue'), guarded: true },
  { path: '/postsMessageSystem', page: () => import('./SystemMessagesPage.vue'), guarded: true },
  { path: '/postsMessageDetail', page: () => import('./NoticeDetailPage.vue'), guarded: true },
  // Links lead to these.
  { path: '/postsMessage', page: () => import('./PostNoticesPage.vue'), guarded: true },
  { path: '/postsMessagePosts', page: () => import('./PostMessageTabsPage.vue'), guarded: true },
)
export const messageRoutes = [comments, follows, likes, system, notice, ...centre]

export const openCommentMessages = () => comments.open()
export const openFollowMessages = () => follows.open()
export const openLikeMessages = () => likes.open()
export const openSystemMessages = () => system.open()

/** An entry of the neighbourhood's notice board. */
export const openNotice = (id: string | null) => notice.open({ id })
