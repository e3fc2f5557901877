import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

const [detail, checkout, code, list, search, own, refunds, editor, wizard, drafts] = routes(
  { path: '/courseDetail', page: () => import('./detail/CourseDetailPage.vue') },
  { path: '/courseCheckout', page: () => import('./checkout/CourseCheckoutPage.vue'), guarded: true },
  { path: '/courseQrCode', page: () => import('./checkIn/CourseQrCodePage.vue'), guarded: true },
  { path: '/course', page: () => import('./lists/ActivityListPage.vue') },
  { path: '/activitySearch', page: () => import('./lists/ActivitySearchPage.vue') },
  { path: '/myActivityList', page: () => import('./own/MyActivityPage.vue'), guarded: true },
  { path: '/courseActivityRefundUser', page: () => import('./refunds/ActivityRefundReviewPage.vue') },
  { path: '/courseCreate', page: () => import('./editor/CourseCreatePage.vue') },
  { path: '/customPublishCourse', page: () => import('./wizard/PublishWizardPage.vue'), guarded: true },
  { path: '/courseDraft', page: () => import('./drafts/ActivityDraftsPage.vue') },
)
export const activityRoutes = [detail, checkout, code, list, search, own, refunds, editor, wizard, drafts]

export const openActivity = (id: string | null) => detail.open({ id })
export const openSignUp = (id: string | null, placing?: Placing) => checkout.open({ id }, placing)

/** All activities, or those of a community or a kind. */
export const openActivities = (
  limits: { communityId?: string; businessType?: number; targetIds?: string } = {},
) => list.open(limits)
export const openActivitySearch = () => search.open()
export const openOwnActivities = () => own.open({ type: '0' })
export const openRefundReview = (id: string | null) => refunds.open({ id })

/** For a new activity, or to go on with a draft. */
export const openActivityEditor = (draftId?: string | null) => editor.open(draftId ? { id: draftId } : {})
export const openActivityDrafts = () => drafts.open()
