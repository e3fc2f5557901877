import { accountRoutes } from '@/account/routes'
import { activityRoutes } from '@/activities/routes'
import { bookingRoutes } from '@/booking/routes'
import { chatRoutes } from '@/chat/routes'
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
import { volunteerRoutes } from '@/volunteers/routes'
import { walletRoutes } from '@/wallet/routes'
import { comingPage } from '@/framework/navigation/comingPage'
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
  ...volunteerRoutes,
  ...walletRoutes,
  first,
  tabs,
  splash,
  webPage,
  information,

  { path: '/schoolList', page: comingPage },
  { path: '/schoolEnter', page: comingPage },
  { path: '/schoolSearch', page: comingPage },
  { path: '/schoolCourseCalendar', page: comingPage, guarded: true },
  { path: '/schoolCourseTimeline', page: comingPage, guarded: true },
  { path: '/mySchoolCourse', page: comingPage, guarded: true },
  { path: '/mySchoolComment', page: comingPage, guarded: true },
  { path: '/mySchoolCommentList', page: comingPage, guarded: true },
  { path: '/mySchoolCourseCode', page: comingPage, guarded: true },
  { path: '/mySchoolQuickAttendClass', page: comingPage, guarded: true },
  { path: '/volunteerHome', page: comingPage, guarded: true },
  { path: '/volunteerList', page: comingPage, guarded: true },
  { path: '/volunteerSignin', page: comingPage, guarded: true },
  { path: '/volunteerStatistics', page: comingPage, guarded: true },
  { path: '/volunteerResume', page: comingPage, guarded: true },
  { path: '/mySchoolDoneLessons', page: comingPage, guarded: true },
  { path: '/communityHome', page: comingPage, guarded: true, transition: 'up' },
  { path: '/communityMine', page: comingPage, guarded: true },
  { path: '/communityActivityManager', page: comingPage, guarded: true },
  { path: '/communityActivityEdit', page: comingPage, guarded: true },
  { path: '/communityActivityMy', page: comingPage, guarded: true },
  { path: '/communityBuyCard', page: comingPage, guarded: true },
  { path: '/communityBuyRecharge', page: comingPage, guarded: true },
  { path: '/unionsList', page: comingPage },
  { path: '/unionsDetail', page: comingPage },
  { path: '/unionsScoreRankings', page: comingPage, guarded: true },
  { path: '/unionsScoreDonate', page: comingPage, guarded: true },
  { path: '/unionsMemoryList', page: comingPage },
  { path: '/unionsManageList', page: comingPage, guarded: true },
  { path: '/unionsBasicInfoEdit', page: comingPage, guarded: true },
  { path: '/unionsRightsEdit', page: comingPage, guarded: true },
  { path: '/unionsMemberManage', page: comingPage, guarded: true },
  { path: '/unionsCreate', page: comingPage, guarded: true },
  { path: '/unionsMemoryManage', page: comingPage, guarded: true },
  { path: '/maintenanceWorkOrderDetail', page: comingPage },
  { path: '/maintenanceWorkOrderSubmit', page: comingPage },
  { path: '/maintenanceWorkFlow', page: comingPage },
  { path: '/maintenanceTaskList', page: comingPage },
  { path: '/maintenancePatrolDetail', page: comingPage },
  { path: '/maintenancePatrolResult', page: comingPage },
  { path: '/maintenancePatrolCorrect', page: comingPage },
  { path: '/maintenanceWorkOrderCreate', page: comingPage, guarded: true },
  { path: '/maintenanceAssetList', page: comingPage },
  { path: '/maintenancePlanList', page: comingPage },
  { path: '/maintenancePlanDetail', page: comingPage },
]
