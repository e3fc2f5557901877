import { comingPage } from '@/framework/navigation/comingPage'
import type { RouteRow } from '@/framework/navigation/routeTable'

export const communityRoutes: RouteRow[] = [
  { path: '/communityHome', page: comingPage, guarded: true, transition: 'up' },
  { path: '/communityMine', page: comingPage, guarded: true },
  { path: '/communityActivityMy', page: comingPage, guarded: true },
  { path: '/communityBuyCard', page: comingPage, guarded: true },
  { path: '/communityBuyRecharge', page: comingPage, guarded: true },
]
