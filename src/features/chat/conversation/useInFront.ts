import { computed, onUnmounted, ref } from 'vue'
import { usePage } from '@/framework/navigation/usePage'
import { shell } from '@/platform/shell'

/** Whether the user sees the page: no other one covers it, and the app is in front. */
export function useInFront() {
  const page = usePage()
  const isAppInFront = ref(document.visibilityState === 'visible')
  onUnmounted(shell.onLifecycle((state) => (isAppInFront.value = state === 'resumed')))
  return computed(() => isAppInFront.value && page.isOpen && !page.isCovered)
}
