/*
 * Declares the pages of the unions feature and offers one function for opening each of them. The
 * argument names matter, because controllers read them by name with `page.text`: the rankings,
 * donation and memory list read `id`, while the management controllers read `unionId`. The list,
 * the detail page and the memory list aren't guarded.
 */
import { routes } from '@/framework/navigation/routes'

/**
 * Each component is imported inside a function, so its code is loaded when the page is needed and
 * not together with this module.
 */
export const unionPages = routes({
  list: { path: '/unionsList', page: () => import('./list/UnionsListPage.vue') },
  detail: { path: '/unionsDetail', page: () => import('./detail/UnionsDetailPage.vue') },
  rankings: {
    path: '/unionsScoreRankings',
    page: () => import('./points/UnionScoreRankingsPage.vue'),
    guarded: true,
  },
  donation: {
    path: '/unionsScoreDonate',
    page: () => import('./points/UnionScoreDonatePage.vue'),
    guarded: true,
  },
  memories: { path: '/unionsMemoryList', page: () => import('./memories/UnionMemoryListPage.vue') },
  activities: {
    path: '/communityActivityManager',
    page: () => import('./activities/UnionActivitiesPage.vue'),
    guarded: true,
  },
  activityEditor: {
    path: '/communityActivityEdit',
    page: () => import('./activities/editor/UnionActivityEditPage.vue'),
    guarded: true,
  },
  menu: {
    path: '/unionsManageList',
    page: () => import('./management/menu/UnionsManageListPage.vue'),
    guarded: true,
  },
  basicInfo: {
    path: '/unionsBasicInfoEdit',
    page: () => import('./management/info/UnionBasicInfoEditPage.vue'),
    guarded: true,
  },
  rights: {
    path: '/unionsRightsEdit',
    page: () => import('./management/rights/UnionRightsEditPage.vue'),
    guarded: true,
  },
  members: {
    path: '/unionsMemberManage',
    page: () => import('./management/members/UnionMemberManagePage.vue'),
    guarded: true,
  },
  creation: {
    path: '/unionsCreate',
    page: () => import('./management/info/UnionCreatePage.vue'),
    guarded: true,
  },
  memoryManagement: {
    path: '/unionsMemoryManage',
    page: () => import('./management/memories/UnionMemoryManagePage.vue'),
    guarded: true,
  },
})

export const openUnions = () => unionPages.list.open()
/**
 * Takes null too, unlike the functions below, so a nullable id can be passed on as it is.
 */
export const openUnion = (id: string | null) => unionPages.detail.open({ id })
export const openUnionRankings = (id: string) => unionPages.rankings.open({ id })
/**
 * The donation controller reads `id`; under another name it would not find the union.
 */
export const openPointsDonation = (id: string) => unionPages.donation.open({ id })
/**
 * The union is `id` here but `unionId` in `openUnionMemoryManagement`, because the two list
 * controllers read different names.
 */
export const openUnionMemories = (id: string) => unionPages.memories.open({ id })

export const openUnionActivities = (unionId: string) => unionPages.activities.open({ unionId })
/**
 * The argument is spelled `unionsId` here, unlike in its neighbours. Without an `id` the key is
 * left out altogether instead of being passed as undefined.
 */
export const openUnionActivityEditor = (unionsId: string, id?: string) =>
  unionPages.activityEditor.open({ unionsId, ...(id !== undefined && { id }) })
export const openUnionManagement = (unionId: string) => unionPages.menu.open({ unionId })
/**
 * Opens the creation page, so there is no union to name yet; `openUnionBasicInfo` is the one that
 * takes an existing union.
 */
export const openUnionEditor = () => unionPages.creation.open()
export const openUnionBasicInfo = (unionId: string) => unionPages.basicInfo.open({ unionId })
export const openUnionRights = (unionId: string) => unionPages.rights.open({ unionId })
export const openUnionMembers = (unionId: string) => unionPages.members.open({ unionId })
export const openUnionMemoryManagement = (unionId: string) => unionPages.memoryManagement.open({ unionId })
