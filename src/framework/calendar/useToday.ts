import { onUnmounted, ref } from 'vue'
import { formatDate } from '@/data/values'
import { shell } from '@/platform/shell'

/** The day that it is, also for a page that stays open past midnight. */
export function useToday() {
  const today = ref(formatDate(new Date()))
  const look = () => void (today.value = formatDate(new Date()))
  const clock = setInterval(look, 60_000)
  const stopListening = shell.onLifecycle(look)
  onUnmounted(() => {
    clearInterval(clock)
    stopListening()
  })
  return today
}
