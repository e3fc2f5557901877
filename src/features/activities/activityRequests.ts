/*
 * Requests single activities by id and pages of three activity lists, which differ only in their
 * path.
 */
import { pagedData, type PageQuery } from '@/data/paging'
import { existing } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { Activity } from '@/shared/activities/activityRecords'

export const fetchActivityInfo = (id: string) =>
  apiPost('/v2/activity/info', { data: { id }, read: existing(Activity) })

/**
 * Fixes the path and leaves the query open, so a list can be handed on as a page loader.
 */
const pageOf = (path: string) => (query: PageQuery) =>
  apiPost(path, { data: query, read: pagedData(Activity) })

export const fetchActivityListPage = pageOf('/v2/activity/pageCourseList')
export const fetchPublishedActivityPage = pageOf('/v2/activity/page')
export const fetchJoinedActivityPage = pageOf('/v2/activity/myJoin')
