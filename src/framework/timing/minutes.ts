import { ref } from 'vue'
import { shell } from '@/platform/shell'

/** Goes on with each minute, and when the app is seen again. Whatever tells by the clock reads it, and so keeps up. */
export const minutes = ref(0)

const goOn = () => void minutes.value++
setInterval(goOn, 60_000)
shell.onLifecycle(goOn)
