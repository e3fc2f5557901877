import { accountRoutes } from '@/account/routes'
import { activityRoutes } from '@/activities/routes'
import { bookingRoutes } from '@/booking/routes'
import { chatRoutes } from '@/chat/routes'
import { communityRoutes } from '@/community/routes'
import { couponRoutes } from '@/coupons/routes'
import { feedRoutes } from '@/feed/routes'
import { foodRoutes } from '@/food/routes'
import { maintenanceRoutes } from '@/maintenance/routes'
import { mediaRoutes } from '@/media/routes'
import { merchantRoutes } from '@/merchants/routes'
import { orderRoutes } from '@/orders/routes'
import { pointsRoutes } from '@/points/routes'
import { reviewRoutes } from '@/reviews/routes'
import { schoolRoutes } from '@/school/routes'
import { sessionRoutes } from '@/session/routes'
import { shopRoutes } from '@/shop/routes'
import { unionRoutes } from '@/unions/routes'
import { volunteerRoutes } from '@/volunteers/routes'
import { walletRoutes } from '@/wallet/routes'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { routes } from '@/framework/navigation/routes'
import type { RouteRow } from '@/framework/navigation/routeTable'
import RootTabPage from './tabs/RootTabPage.vue'

/** The first page comes with the app itself, every other one when it is opened. */
const rootTabPage = async () => ({ default: RootTabPage })

const [first, tabs, splash, webPage, information] = routes(
  { path: '/', page: rootTabPage, single: true },
  { path: '/tab', page: rootTabPage, single: true, transition: 'fade' },
  {
    path: '/splashAdvertising',
    page: () => import('./splash/SplashPage.vue'),
    transition: 'none',
    fromApp: 'everything',
  },
  { path: '/customWebView', page: () => import('./webPage/CustomWebViewPage.vue') },
  { path: '/htmlContent', page: () => import('./information/HtmlContentPage.vue') },
)

export const openTabsInPlaceOf = (page: PageRoute) => tabs.open({}, { inPlaceOf: page })

/** Every screen of the app by its path, which links and the server's data use as well. */
export const appRoutes: RouteRow[] = [
  ...accountRoutes,
  ...activityRoutes,
  ...bookingRoutes,
  ...chatRoutes,
  ...communityRoutes,
  ...couponRoutes,
  ...feedRoutes,
  ...foodRoutes,
  ...maintenanceRoutes,
  ...mediaRoutes,
  ...merchantRoutes,
  ...orderRoutes,
  ...pointsRoutes,
  ...reviewRoutes,
  ...schoolRoutes,
  ...sessionRoutes,
  ...shopRoutes,
  ...unionRoutes,
  ...volunteerRoutes,
  ...walletRoutes,
  first,
  tabs,
  splash,
  webPage,
  information,
]
