import { reactive } from 'vue'
import { now } from '@/framework/controllers/dataChanged'
import { addSessionListener } from '@/session/sessionListeners'

type State = number | 'deleted'

/** Keyed by order number. */
const changes = reactive(new Map<string, { state: State; at: number }>())
addSessionListener({ onSignOut: () => changes.clear() })

/** Updates the order on all pages, so that no list has to reload. */
export const noteOrderChange = (orderNo: string | null, state: State) =>
  void changes.set(orderNo ?? '', { state, at: now() })

export function orderChangeSince(orderNo: string | null, requestedAt: number) {
  const change = changes.get(orderNo ?? '')
  return change && change.at > requestedAt ? change.state : undefined
}
