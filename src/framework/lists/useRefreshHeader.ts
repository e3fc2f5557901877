import { onUnmounted, ref, shallowRef, watch } from 'vue'
import { device } from '@/platform/device'

/** `refreshed` is shown for a moment after a refresh; `done` while the header closes. */
export type RefreshState = 'inactive' | 'drag' | 'refresh' | 'refreshed' | 'done'

/** Minimum distance of a pull, and the header's height during a refresh, in pixels. */
export const headerHeight = 70
const completionTime = 500
const closingTime = 250

/** A pull during a refresh starts another one, so that a hanging request can be replaced. */
export function useRefreshHeader(
  isRefreshing: () => boolean,
  /** Undefined if a pull only stretches the page. */
  refreshOf: () => (() => unknown) | undefined,
) {
  const state = shallowRef<RefreshState>('inactive')
  const height = ref(0)
  const pulled = ref(0)
  const isRunning = () => pulled.value > 0 || isRefreshing()
  let heightBefore = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  const after = (time: number, next: () => void) => {
    clearTimeout(timer)
    timer = setTimeout(next, time)
  }
  const open = () => {
    clearTimeout(timer)
    state.value = 'refresh'
    height.value = headerHeight
  }
  const close = () => {
    state.value = 'done'
    height.value = 0
    after(closingTime, () => (state.value = 'inactive'))
  }

  function onPull(distance: number) {
    if (state.value !== 'drag') {
      clearTimeout(timer)
      heightBefore = height.value
      state.value = 'drag'
    }
    height.value = heightBefore + distance
  }

  async function onRelease() {
    if (state.value !== 'drag') return
    const refresh = refreshOf()
    if (height.value - heightBefore < headerHeight || !refresh) return isRunning() ? open() : close()
    void device.mediumImpact()
    pulled.value++
    open()
    try {
      await refresh()
    } finally {
      pulled.value--
    }
  }

  watch(
    isRunning,
    (runs) => {
      if (state.value === 'drag') return
      if (runs) return open()
      state.value = 'refreshed'
      after(completionTime, close)
    },
    { flush: 'sync' },
  )
  onUnmounted(() => clearTimeout(timer))

  return { state, height, onPull, onRelease }
}
