import { onMounted, onUnmounted, ref } from 'vue'

const pause = 400

/**
 * Whether a finger may still be tapping at what lay here before this view came. That is over with the first pause
 * between taps.
 */
export function useHurriedFinger() {
  const isHurried = ref(true)
  let ending: ReturnType<typeof setTimeout> | undefined

  function stop() {
    clearTimeout(ending)
    removeEventListener('pointerdown', waitForPause, { capture: true })
    isHurried.value = false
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

  return isHurried
}
