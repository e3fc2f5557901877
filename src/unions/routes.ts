import { comingPage } from '@/framework/navigation/comingPage'
import type { RouteRow } from '@/framework/navigation/routeTable'

export const unionRoutes: RouteRow[] = [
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
]
