import { apiPost } from '@/net/apiClient'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'

/** Publishes an activity; gives its id, if the server tells it. */
export async function saveActivity(body: object) {
  // Without an answer it may have arrived all the same.
  const id = await apiPost('/v2/activity/save', { data: body }).finally(markActivitiesAndUnionsChanged)
  return typeof id === 'string' || typeof id === 'number' ? String(id) : null
}
