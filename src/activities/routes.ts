import { comingPage } from '@/framework/navigation/comingPage'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

const [detail, checkout, code, list, search, own, refunds, editor, drafts] = routes(
  { path: '/courseDetail', page: () => import('./detail/CourseDetailPage.vue') },
  { path: '/courseCheckout', page: () => import('./checkout/CourseCheckoutPage.vue'), guarded: true },
  { path: '/courseQrCode', page: () => import('./checkIn/CourseQrCodePage.vue'), guarded: true },
  { path: '/course', page: () => import('./lists/ActivityListPage.vue') },
  { path: '/activitySearch', page: () => import('./lists/ActivitySearchPage.vue') },
  { path: '/myActivityList', page: () => import('./own/MyActivityPage.vue'), guarded: true },
  { path: '/courseActivityRefundUser', page: () => import('./refunds/ActivityRefundReviewPage.vue') },
  { path: '/courseCreate', page: comingPage },
  { path: '/courseDraft', page: comingPage },
)
export const activityRoutes = [detail, checkout, code, list, search, own, refunds, editor, drafts]

export const openActivity = (id: string | null) => detail.open({ id })
export const openSignUp = (id: string | null, placing?: Placing) => checkout.open({ id }, placing)

/** All activities, or those of a community or a kind. */
export const openActivities = (
  limits: { communityId?: string; businessType?: number; targetIds?: string } = {},
) => list.open(limits)
export const openActivitySearch = () => search.open()
export const openOwnActivities = () => own.open({ type: '0' })
export const openRefundReview = (id: string | null) => refunds.open({ id })

export const openActivityEditor = () => editor.open()
export const openActivityDrafts = () => drafts.open()
