import type { ShippingAddress } from './addresses/shippingAddresses'
import { routes } from '@/framework/navigation/routes'

const [merchantAuth, settings, feedback, addresses, addressEditor, follows] = routes(
  { path: '/merchantAuth', page: () => import('./merchantAuth/MerchantAuthPage.vue') },
  { path: '/setting', page: () => import('./settings/SettingPage.vue'), guarded: true },
  { path: '/feedback', page: () => import('./feedback/FeedbackPage.vue'), guarded: true },
  { path: '/addressManage', page: () => import('./addresses/AddressManagePage.vue'), guarded: true },
  { path: '/addOrEditAddress', page: () => import('./addresses/AddressEditPage.vue'), guarded: true },
  { path: '/myFollow', page: () => import('./follows/FollowListPage.vue'), guarded: true },
)
export const accountRoutes = [merchantAuth, settings, feedback, addresses, addressEditor, follows]

export const openMerchantAuth = () => merchantAuth.open()
export const openSettings = () => settings.open()
export const openFeedback = () => feedback.open()

/** Lets a checkout's user choose an address; gives it, or nothing. */
export const chooseAddress = () => addresses.open({ type: 'select' }) as Promise<ShippingAddress | undefined>

/** One address, or a new one. */
export const openAddress = (id: string | null = null) => addressEditor.open({ id })

export const openFollowing = () => follows.open({ type: '0' })
export const openFollowers = () => follows.open({ type: '1' })
