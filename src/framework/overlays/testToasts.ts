import { onTestFinished } from 'vitest'
import { watch } from 'vue'
import { overlay } from './overlay'

/** `overlay.shown` loses its toast after two seconds, which is too soon for a slow test. */
export function recordToasts() {
  const texts: string[] = []
  const record = (shown: typeof overlay.shown) => shown && shown.kind !== 'loading' && texts.push(shown.text)
  onTestFinished(watch(() => overlay.shown, record, { flush: 'sync' }))
  return texts
}
