import { reactive } from 'vue'
import { now } from '@/framework/controllers/dataChanged'
import { addSessionListener } from '@/session/sessionListeners'

type State = number | 'deleted'

/** What the user has done with orders since the start of the app, by their numbers. */
const changes = reactive(new Map<string, { state: State; at: number }>())
addSessionListener({ onSignOut: () => changes.clear() })

/** Shows at once wherever the order does, and no list has to load again for it. */
export const noteOrderChange = (orderNo: string | null, state: State) =>
  void changes.set(orderNo ?? '', { state, at: now() })

/** What has become of an order that was asked for at that time. */
export function orderChangeSince(orderNo: string | null, askedAt: number) {
  const change = changes.get(orderNo ?? '')
  return change && change.at > askedAt ? change.state : undefined
}
