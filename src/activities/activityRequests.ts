import { pagedData, type PageQuery } from '@/data/paging'
import { apiPost } from '@/net/apiClient'
import { Activity } from '@/shared/activities/activityRecords'

/** The activities that can be found, narrowed down by the query. */
export const fetchActivityListPage = (query: PageQuery) =>
  apiPost('/v2/activity/pageCourseList', { data: query, read: pagedData(Activity) })
