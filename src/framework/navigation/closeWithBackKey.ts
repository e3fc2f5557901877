import { onScopeDispose, type Ref } from 'vue'
import { usePage } from './usePage'

/** Lets the back key close a panel within a page. Only the next press leaves the page. */
export function closeWithBackKey<Open>(panel: Ref<Open>, closed: Open) {
  const { panelClosers } = usePage()
  const close = () => {
    const wasOpen = panel.value !== closed
    panel.value = closed
    return wasOpen
  }
  panelClosers.add(close)
  onScopeDispose(() => panelClosers.delete(close))
}
