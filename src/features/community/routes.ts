import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

export const communityPages = routes({
  home: {
    path: '/communityHome',
    page: () => import('./home/CommunityHomePage.vue'),
    guarded: true,
    transition: 'up',
  },
  own: { path: '/communityMine', page: () => import('./mine/CommunityMinePage.vue'), guarded: true },
  booked: {
    path: '/communityActivityMy',
    page: () => import('./booked/CommunityActivityMyPage.vue'),
    guarded: true,
  },
  purchase: {
    path: '/communityBuyCard',
    page: () => import('./card/CommunityBuyCardPage.vue'),
    guarded: true,
  },
  recharge: {
    path: '/communityBuyRecharge',
    page: () => import('./card/CommunityBuyRechargePage.vue'),
    guarded: true,
  },
})

export const openCommunityMine = () => communityPages.own.open()

export const openBookedActivities = (businessType: number) => communityPages.booked.open({ businessType })

export const openCardPurchase = () => communityPages.purchase.open()
export const openCardRecharge = (placing?: Placing) => communityPages.recharge.open({}, placing)
