import { routes } from '@/framework/navigation/routes'

const [list, detail, rankings, donation, memories, activities, activityEditor] = routes(
  { path: '/unionsList', page: () => import('./list/UnionsListPage.vue') },
  { path: '/unionsDetail', page: () => import('./detail/UnionsDetailPage.vue') },
  { path: '/unionsScoreRankings', page: () => import('./points/UnionScoreRankingsPage.vue'), guarded: true },
  { path: '/unionsScoreDonate', page: () => import('./points/UnionScoreDonatePage.vue'), guarded: true },
  { path: '/unionsMemoryList', page: () => import('./memories/UnionMemoryListPage.vue') },
  {
    path: '/communityActivityManager',
    page: () => import('./activities/UnionActivitiesPage.vue'),
    guarded: true,
  },
  {
    path: '/communityActivityEdit',
    page: () => import('./activities/editor/UnionActivityEditPage.vue'),
    guarded: true,
  },
)

/** What the organisers and administrators see. */
const management = routes(
  {
    path: '/unionsManageList',
    page: () => import('./management/menu/UnionsManageListPage.vue'),
    guarded: true,
  },
  {
    path: '/unionsBasicInfoEdit',
    page: () => import('./management/info/UnionBasicInfoEditPage.vue'),
    guarded: true,
  },
  {
    path: '/unionsRightsEdit',
    page: () => import('./management/rights/UnionRightsEditPage.vue'),
    guarded: true,
  },
  {
    path: '/unionsMemberManage',
    page: () => import('./management/members/UnionMemberManagePage.vue'),
    guarded: true,
  },
  { path: '/unionsCreate', page: () => import('./management/info/UnionCreatePage.vue'), guarded: true },
  {
    path: '/unionsMemoryManage',
    page: () => import('./management/memories/UnionMemoryManagePage.vue'),
    guarded: true,
  },
)
const [menu, basicInfo, rights, members, creation, memoryManagement] = management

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
export const openUnionManagement = (unionId: string) => menu.open({ unionId })
export const openUnionEditor = () => creation.open()
export const openUnionBasicInfo = (unionId: string) => basicInfo.open({ unionId })
export const openUnionRights = (unionId: string) => rights.open({ unionId })
export const openUnionMembers = (unionId: string) => members.open({ unionId })
export const openUnionMemoryManagement = (unionId: string) => memoryManagement.open({ unionId })
