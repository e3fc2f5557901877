import { comingPage } from '@/framework/navigation/comingPage'
import type { RouteRow } from '@/framework/navigation/routeTable'
import { routes } from '@/framework/navigation/routes'

const [list, detail, rankings, donation, memories, activities, activityEditor] = routes(
  { path: '/unionsList', page: comingPage },
  { path: '/unionsDetail', page: comingPage },
  { path: '/unionsScoreRankings', page: comingPage, guarded: true },
  { path: '/unionsScoreDonate', page: comingPage, guarded: true },
  { path: '/unionsMemoryList', page: () => import('./memories/UnionMemoryListPage.vue') },
  { path: '/communityActivityManager', page: comingPage, guarded: true },
  { path: '/communityActivityEdit', page: comingPage, guarded: true },
)

/** What the organisers and administrators see. */
const management: RouteRow[] = [
  { path: '/unionsManageList', page: comingPage, guarded: true },
  { path: '/unionsBasicInfoEdit', page: comingPage, guarded: true },
  { path: '/unionsRightsEdit', page: comingPage, guarded: true },
  { path: '/unionsMemberManage', page: comingPage, guarded: true },
  { path: '/unionsCreate', page: comingPage, guarded: true },
  { path: '/unionsMemoryManage', page: comingPage, guarded: true },
]

export const unionRoutes = [
  list,
  detail,
  rankings,
  donation,
  memories,
  activities,
  activityEditor,
  ...management,
]

export const openUnions = () => list.open()
export const openUnion = (id: string | null) => detail.open({ id })
export const openUnionRankings = (id: string) => rankings.open({ id })
export const openPointsDonation = (id: string) => donation.open({ id })
export const openUnionMemories = (id: string) => memories.open({ id })

/** For those who run the union. */
export const openUnionActivities = (unionId: string) => activities.open({ unionId })
/** For a new activity, or to change one. */
export const openUnionActivityEditor = (unionsId: string, id?: string) =>
  activityEditor.open({ unionsId, ...(id !== undefined && { id }) })
