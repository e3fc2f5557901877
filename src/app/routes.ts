/*
 * Joins the app's own pages and the pages of each feature into one flat table, which start.ts
 * installs before it opens the first page. Each group maps names to routes; Object.values drops
 * the names and flatMap puts the rows one after another in the listed order. A new feature's pages
 * can be reached through this table only once their group is added to the list.
 */
import { accountPages } from '@/features/account/routes'
import { activityPages } from '@/features/activities/routes'
import { bookingPages } from '@/features/booking/routes'
import { chatPages } from '@/features/chat/routes'
import { communityPages } from '@/features/community/routes'
import { couponPages } from '@/features/coupons/routes'
import { messagePages } from '@/features/feed/messages/routes'
import { feedPages } from '@/features/feed/routes'
import { foodPages } from '@/features/food/routes'
import { maintenancePages } from '@/features/maintenance/routes'
import { merchantPages } from '@/features/merchants/routes'
import { orderPages } from '@/features/orders/routes'
import { pointsPages } from '@/features/points/routes'
import { reviewPages } from '@/features/reviews/routes'
import { schoolPages } from '@/features/school/routes'
import { shopPages } from '@/features/shop/routes'
import { unionPages } from '@/features/unions/routes'
import { volunteerPages } from '@/features/volunteers/routes'
import { walletPages } from '@/features/wallet/routes'
import { mediaPages } from '@/media/routes'
import { sessionPages } from '@/session/routes'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { routes } from '@/framework/navigation/routes'
import type { RouteRow } from '@/framework/navigation/routeTable'
import RootTabPage from './tabs/RootTabPage.vue'

/** Part of the main bundle. All other pages load when they are opened. */
const rootTabPage = async () => ({ default: RootTabPage })

/**
 * Both '/' and '/tab' show the same tabs component. The start itself opens '/tab' or
 * '/splashAdvertising', as firstPage.ts decides, so these two paths must stay in step with that
 * file.
 */
const ownPages = routes({
  first: { path: '/', page: rootTabPage, single: true },
  tabs: { path: '/tab', page: rootTabPage, single: true, transition: 'fade' },
  splash: {
    path: '/splashAdvertising',
    // prepareSplash.ts imports the same component, so after a start that went through it this
    // import finds the code already loaded.
    page: () => import('./splash/SplashPage.vue'),
    transition: 'none',
    fromApp: 'everything',
  },
  webPage: { path: '/customWebView', page: () => import('./webPage/CustomWebViewPage.vue') },
  information: { path: '/htmlContent', page: () => import('./information/HtmlContentPage.vue') },
})

/**
 * Puts the tabs in the place of the given page, so that going back does not return to it.
 */
export const openTabsInPlaceOf = (page: PageRoute) => ownPages.tabs.open({}, { inPlaceOf: page })

/** Links and the server's data also use their paths. */
export const appRoutes: RouteRow[] = [
  ownPages,
  accountPages,
  activityPages,
  bookingPages,
  chatPages,
  communityPages,
  couponPages,
  feedPages,
  messagePages,
  foodPages,
  maintenancePages,
  mediaPages,
  merchantPages,
  orderPages,
  pointsPages,
  reviewPages,
  schoolPages,
  sessionPages,
  shopPages,
  unionPages,
  volunteerPages,
  walletPages,
].flatMap((pages) => Object.values(pages))
