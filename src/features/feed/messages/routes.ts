/*
 * Declares the message pages, whose components are imported on demand, and the functions that open
 * them from other code.
 */
import { routes } from '@/framework/navigation/routes'

/**
 * `comments` and `follows` aren't marked as `guarded`, unlike the rest. Their controllers
 * therefore can't count on a signed-in user in `onReady` and mark the messages again after a
 * login.
 */
export const messagePages = routes({
  comments: { path: '/messageComment', page: () => import('./CommentMessagesPage.vue') },
  follows: { path: '/messageFollow', page: () => import('./FollowMessagesPage.vue') },
  likes: { path: '/messageLike', page: () => import('./LikeMessagesPage.vue'), guarded: true },
  system: { path: '/postsMessageSystem', page: () => import('./SystemMessagesPage.vue'), guarded: true },
  notice: { path: '/postsMessageDetail', page: () => import('./NoticeDetailPage.vue'), guarded: true },
  // Opened by links only.
  notices: { path: '/postsMessage', page: () => import('./PostNoticesPage.vue'), guarded: true },
  noticeTabs: { path: '/postsMessagePosts', page: () => import('./PostMessageTabsPage.vue'), guarded: true },
})

export const openCommentMessages = () => messagePages.comments.open()
export const openFollowMessages = () => messagePages.follows.open()
export const openLikeMessages = () => messagePages.likes.open()
export const openSystemMessages = () => messagePages.system.open()

/**
 * `NoticeDetailController` reads this `id` from the page's parameters to load the notice.
 */
export const openNotice = (id: string | null) => messagePages.notice.open({ id })
