import { ref } from 'vue'
import { shell } from '@/platform/shell'

/** Changes every minute and when the app returns. Read it in labels that depend on the time. */
export const minutes = ref(0)

const minute = 60_000
const change = () => void minutes.value++

function followClock() {
  change()
  setTimeout(followClock, minute - (Date.now() % minute))
}
followClock()
shell.onLifecycle(change)
