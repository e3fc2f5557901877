import { ref } from 'vue'
import { shell } from '@/platform/shell'

/** Changes with each minute of the clock and when the app is seen again. Labels that depend on the time read it. */
export const minutes = ref(0)

const minute = 60_000
const goOn = () => void minutes.value++

function followClock() {
  goOn()
  setTimeout(followClock, minute - (Date.now() % minute))
}
followClock()
shell.onLifecycle(goOn)
