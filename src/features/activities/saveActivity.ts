import { apiPost } from '@/net/apiClient'

/** Publishes an activity; gives its id, if the server tells it. */
export async function saveActivity(body: object) {
  const id = await apiPost('/v2/activity/save', { data: body })
  return typeof id === 'string' || typeof id === 'number' ? String(id) : null
}
