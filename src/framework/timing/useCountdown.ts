import { onUnmounted, ref } from 'vue'

/** By the clock, because timers pause in the background. */
export function useCountdown() {
  const secondsLeft = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined

  function start(seconds: number) {
    if (secondsLeft.value > 0) return
    const end = Date.now() + seconds * 1000
    const tick = () => {
      secondsLeft.value = Math.max(0, Math.ceil((end - Date.now()) / 1000))
      if (!secondsLeft.value) clearInterval(timer)
    }
    tick()
    timer = setInterval(tick, 250)
  }
  onUnmounted(() => clearInterval(timer))

  return { secondsLeft, start }
}
