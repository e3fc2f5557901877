import { onMounted, onUnmounted, ref } from 'vue'

const pause = 400

/** True until the user pauses: before that, taps on a new view may be meant for the previous one. */
export function useTapGuard() {
  const isGuarded = ref(true)
  let ending: ReturnType<typeof setTimeout> | undefined

  function stop() {
    clearTimeout(ending)
    removeEventListener('pointerdown', waitForPause, { capture: true })
    isGuarded.value = false
  }
  function waitForPause() {
    clearTimeout(ending)
    ending = setTimeout(stop, pause)
  }
  onMounted(() => {
    addEventListener('pointerdown', waitForPause, { capture: true })
    waitForPause()
  })
  onUnmounted(stop)

  return isGuarded
}
