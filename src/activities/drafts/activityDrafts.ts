import { apiPost } from '@/net/apiClient'
import { pagedData, type PageQuery } from '@/data/paging'
import { Activity } from '@/shared/activities/activityRecords'

/** The activities that the user has begun to write. */
export const fetchActivityDrafts = (query: Partial<PageQuery>) =>
  apiPost('/v2/activity/draft/page', { data: query, read: pagedData(Activity) })
