/*
 * Declares the account pages and the functions that open them with their input. Each page's code
 * is imported only when the page is needed.
 */
import type { ShippingAddress } from './addresses/shippingAddresses'
import { routes } from '@/framework/navigation/routes'

/**
 * merchantAuth is the only page here that isn't guarded, so its controller closes it itself on a
 * sign-out.
 */
export const accountPages = routes({
  merchantAuth: { path: '/merchantAuth', page: () => import('./merchantAuth/MerchantAuthPage.vue') },
  settings: { path: '/setting', page: () => import('./settings/SettingPage.vue'), guarded: true },
  feedback: { path: '/feedback', page: () => import('./feedback/FeedbackPage.vue'), guarded: true },
  addresses: {
    path: '/addressManage',
    page: () => import('./addresses/AddressManagePage.vue'),
    guarded: true,
  },
  addressEditor: {
    path: '/addOrEditAddress',
    page: () => import('./addresses/AddressEditPage.vue'),
    guarded: true,
  },
  follows: { path: '/myFollow', page: () => import('./follows/FollowListPage.vue'), guarded: true },
})

export const openMerchantAuth = () => accountPages.merchantAuth.open()
export const openSettings = () => accountPages.settings.open()
export const openFeedback = () => accountPages.feedback.open()

/**
 * The cast names what the address page closes with. Nothing checks it at run time.
 */
export const chooseAddress = () =>
  accountPages.addresses.open({ type: 'select' }) as Promise<ShippingAddress | undefined>

/**
 * The page gets null as the id if there is no address to edit.
 */
export const openAddressEditor = (id: string | null = null) => accountPages.addressEditor.open({ id })

/**
 * Both lists share one page: type 0 shows whom the user follows, type 1 who follows the user.
 */
export const openFollowing = () => accountPages.follows.open({ type: '0' })
export const openFollowers = () => accountPages.follows.open({ type: '1' })
