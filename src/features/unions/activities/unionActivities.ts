/*
 * Requests the activities of a union and cancels single ones. One endpoint serves two shapes of
 * record: a short one for lists and the full activity for code that needs all fields.
 */
import { pagedData, type PageQuery } from '@/data/paging'
import { each, lenient, record, text, truth, whole, type RecordOf, type ValueRule } from '@/data/records'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { apiGet, apiPost } from '@/net/apiClient'
import { Activity } from '@/shared/activities/activityRecords'

export const UnionActivity = record({
  ...each(lenient(text), 'activityName', 'holdingTime', 'id', 'indexImg'),
  state: lenient(whole),
  canCancel: lenient(truth),
})
export type UnionActivity = RecordOf<typeof UnionActivity>

/**
 * Takes the record first and returns a function of the page query, so both requests below differ
 * only in how they read the items. Guests may use them without signing in.
 */
const pageOf =
  <T>(Item: ValueRule<T>) =>
  (query: PageQuery) =>
    apiPost('/v2/activity/pageUnions', { data: query, openToGuests: true, read: pagedData(Item) })

/** The query is `{ unionsId }`. */
export const fetchUnionActivities = pageOf(UnionActivity)
export const fetchFullActivities = pageOf(Activity)

/** Reloads the lists even after a refusal, because another administrator may have cancelled the activity. */
export const cancelActivity = (id: string) =>
  apiGet('/v2/activity/cancel', { params: { id } }).finally(markActivitiesAndUnionsChanged)
