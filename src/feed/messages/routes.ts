import { routes } from '@/framework/navigation/routes'

const [comments, follows, likes, ...centre] = routes(
  { path: '/messageComment', page: () => import('./CommentMessagesPage.vue') },
  { path: '/messageFollow', page: () => import('./FollowMessagesPage.vue') },
  { path: '/messageLike', page: () => import('./LikeMessagesPage.vue'), guarded: true },
  // Links lead to these.
  { path: '/postsMessage', page: () => import('./PostNoticesPage.vue'), guarded: true },
  { path: '/postsMessagePosts', page: () => import('./PostMessageTabsPage.vue'), guarded: true },
  { path: '/postsMessageSystem', page: () => import('./SystemMessagesPage.vue'), guarded: true },
  { path: '/postsMessageDetail', page: () => import('./NoticeDetailPage.vue'), guarded: true },
)
export const messageRoutes = [comments, follows, likes, ...centre]

export const openCommentMessages = () => comments.open()
export const openFollowMessages = () => follows.open()
export const openLikeMessages = () => likes.open()
