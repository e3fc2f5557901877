import { comingPage } from '@/framework/navigation/comingPage'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

const [detail, checkout, code, editor, drafts, own] = routes(
  { path: '/courseDetail', page: () => import('./detail/CourseDetailPage.vue') },
  { path: '/courseCheckout', page: () => import('./checkout/CourseCheckoutPage.vue'), guarded: true },
  { path: '/courseQrCode', page: () => import('./checkIn/CourseQrCodePage.vue'), guarded: true },
  { path: '/courseCreate', page: comingPage },
  { path: '/courseDraft', page: comingPage },
  { path: '/myActivityList', page: comingPage, guarded: true },
)
export const activityRoutes = [detail, checkout, code, editor, drafts, own]

export const openActivity = (id: string | null) => detail.open({ id })
export const openSignUp = (id: string | null, placing?: Placing) => checkout.open({ id }, placing)
export const openActivityEditor = () => editor.open()
export const openActivityDrafts = () => drafts.open()
export const openOwnActivities = () => own.open({ type: '0' })
