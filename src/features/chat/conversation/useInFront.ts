/*
 * Tells whether the app is in the foreground with this page open and uncovered.
 */
import { computed, onUnmounted, ref } from 'vue'
import { usePage } from '@/framework/navigation/usePage'
import { shell } from '@/platform/shell'

export function useInFront() {
  const page = usePage()
  const isAppInFront = ref(document.visibilityState === 'visible')
  // `onLifecycle` returns its own unsubscriber, which `onUnmounted` runs.
  onUnmounted(shell.onLifecycle((state) => (isAppInFront.value = state === 'resumed')))
  return computed(() => isAppInFront.value && page.isOpen && !page.isCovered)
}
