import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

export const activityPages = routes({
  detail: { path: '/courseDetail', page: () => import('./detail/CourseDetailPage.vue') },
  checkout: {
    path: '/courseCheckout',
    page: () => import('./checkout/CourseCheckoutPage.vue'),
    guarded: true,
  },
  code: { path: '/courseQrCode', page: () => import('./checkIn/CourseQrCodePage.vue'), guarded: true },
  list: { path: '/course', page: () => import('./lists/ActivityListPage.vue') },
  search: { path: '/activitySearch', page: () => import('./lists/ActivitySearchPage.vue') },
  own: { path: '/myActivityList', page: () => import('./own/MyActivityPage.vue'), guarded: true },
  refunds: {
    path: '/courseActivityRefundUser',
    page: () => import('./refunds/ActivityRefundReviewPage.vue'),
  },
  editor: { path: '/courseCreate', page: () => import('./editor/CourseCreatePage.vue') },
  wizard: {
    path: '/customPublishCourse',
    page: () => import('./wizard/PublishWizardPage.vue'),
    guarded: true,
  },
  drafts: { path: '/courseDraft', page: () => import('./drafts/ActivityDraftsPage.vue') },
})

type KnownActivity = { id: string | null; indexImg?: string | null; activityName?: string | null }
export const openActivity = ({ id, indexImg: picture, activityName: title }: KnownActivity) =>
  activityPages.detail.open({ id }, { preview: { picture, title } })
export const openSignUp = (id: string | null, placing?: Placing) =>
  activityPages.checkout.open({ id }, placing)

export const openActivities = (
  limits: { communityId?: string; businessType?: number; targetIds?: string } = {},
) => activityPages.list.open(limits)
export const openActivitySearch = () => activityPages.search.open()
export const openOwnActivities = () => activityPages.own.open({ type: '0' })
export const openRefundReview = (id: string | null) => activityPages.refunds.open({ id })

export const openActivityEditor = (draftId?: string | null) =>
  activityPages.editor.open(draftId ? { id: draftId } : {})
export const openActivityDrafts = () => activityPages.drafts.open()
