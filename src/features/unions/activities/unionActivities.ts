import { pagedData, type PageQuery } from '@/data/paging'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { apiGet, apiPost } from '@/net/apiClient'
import { Activity } from '@/shared/activities/activityRecords'

/** Whose, the query says: `{ unionsId }`. */
export const fetchUnionActivities = (query: PageQuery) =>
  apiPost('/v2/activity/pageUnions', { data: query, openToGuests: true, read: pagedData(Activity) })

/** Another administrator may have been quicker: then the list shows that. */
export const cancelActivity = (id: string) =>
  apiGet('/v2/activity/cancel', { params: { id } }).finally(markActivitiesAndUnionsChanged)
