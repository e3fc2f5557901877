import { onUnmounted, ref, shallowRef, watch } from 'vue'
import { device } from '@/platform/device'

/** inactive: closed; drag: open as far as a finger pulls; the others follow once it has let go. */
export type RefreshState = 'inactive' | 'drag' | 'armed' | 'refresh' | 'refreshed' | 'done'

/** How far a pull must go, and how high the header stands while a refresh runs. */
export const headerHeight = 70
const completionTime = 500
const closingTime = 250

/**
 * The refresh header: it opens with the pull, starts a refresh when let go past its height, stays open while
 * that runs and closes half a second after its end.
 */
export function useRefreshHeader(
  isRefreshing: () => boolean,
  /** Nothing where a pull only shows that the list has begun. */
  refreshOf: () => (() => unknown) | undefined,
) {
  const state = shallowRef<RefreshState>('inactive')
  const height = ref(0)
  /** The refresh that the pull has started; a list may still decide not to show it. */
  const pulled = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined

  const after = (time: number, next: () => void) => {
    clearTimeout(timer)
    timer = setTimeout(next, time)
  }
  const close = () => {
    state.value = 'done'
    height.value = 0
    after(closingTime, () => (state.value = 'inactive'))
  }

  function onPull(distance: number) {
    if (state.value !== 'inactive' && state.value !== 'drag') return
    state.value = 'drag'
    height.value = distance
  }

  async function onRelease() {
    if (state.value !== 'drag') return
    const refresh = refreshOf()
    if (height.value < headerHeight || !refresh) {
      height.value = 0
      state.value = 'inactive'
      return
    }
    state.value = 'armed'
    void device.mediumImpact()
    pulled.value = true
    try {
      await refresh()
    } finally {
      pulled.value = false
    }
  }

  watch(
    () => pulled.value || isRefreshing(),
    (runs) => {
      if (runs) {
        clearTimeout(timer)
        state.value = 'refresh'
        height.value = headerHeight
      } else {
        state.value = 'refreshed'
        after(completionTime, close)
      }
    },
    { flush: 'sync' },
  )
  onUnmounted(() => clearTimeout(timer))

  return { state, height, onPull, onRelease }
}
