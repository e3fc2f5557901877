/*
 * Animates a share between 0 and 1 towards its current value, and stops when the owning scope
 * ends.
 */
import { onScopeDispose, readonly, ref, watch } from 'vue'

const duration = 1500
/**
 * Fast at first and slow at the end: half of the time covers 1 - 0.5 ** 3 = 87.5% of the way.
 */
const easeOut = (time: number) => 1 - (1 - time) ** 3

export function useAnimatedShare(share: () => number) {
  const shown = ref(0)
  let frame = 0

  function growTo(target: number) {
    cancelAnimationFrame(frame)
    // Starts from the value now shown, so a change during an animation causes no jump.
    const [from, start] = [shown.value, performance.now()]
    const step = (now: number) => {
      // A frame's timestamp can be slightly earlier than the start, hence the lower limit of 0.
      const time = Math.min(1, Math.max(0, now - start) / duration)
      shown.value = from + (target - from) * easeOut(time)
      if (time < 1) frame = requestAnimationFrame(step)
    }
    step(start)
  }
  watch(() => Math.min(1, Math.max(0, share())), growTo, { immediate: true })
  onScopeDispose(() => cancelAnimationFrame(frame))

  return readonly(shown)
}
