import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

const [home, own, booked, purchase, recharge] = routes(
  {
    path: '/communityHome',
    page: () => import('./home/CommunityHomePage.vue'),
    guarded: true,
    transition: 'up',
  },
  { path: '/communityMine', page: () => import('./mine/CommunityMinePage.vue'), guarded: true },
  { path: '/communityActivityMy', page: () => import('./booked/CommunityActivityMyPage.vue'), guarded: true },
  { path: '/communityBuyCard', page: () => import('./card/CommunityBuyCardPage.vue'), guarded: true },
  { path: '/communityBuyRecharge', page: () => import('./card/CommunityBuyRechargePage.vue'), guarded: true },
)
export const communityRoutes = [home, own, booked, purchase, recharge]

export const openCommunityMine = () => own.open()

/** What the user has booked of what the community itself offers. */
export const openBookedActivities = (businessType: number) => booked.open({ businessType })

/** Where the membership card is bought, and where an open one is topped up. */
export const openCardPurchase = () => purchase.open()
export const openCardRecharge = (placing?: Placing) => recharge.open({}, placing)
