import { beforeEach } from 'vitest'
import { watch } from 'vue'
import { overlay } from './overlay'

/** The texts of the test’s toasts. `overlay.shown` loses them after two seconds, which is too soon for a slow test. */
export const toasts: string[] = []

watch(
  () => overlay.shown,
  (shown) => shown && shown.kind !== 'loading' && toasts.push(shown.text),
  { flush: 'sync' },
)

export function clearToasts() {
  overlay.shown = null
  toasts.splice(0)
}
beforeEach(clearToasts)
