import { onUnmounted, ref, shallowRef, watch } from 'vue'
import { device } from '@/platform/device'

/** inactive: closed; drag: open as far as a finger pulls; the others follow once it has let go. */
export type RefreshState = 'inactive' | 'drag' | 'refresh' | 'refreshed' | 'done'

/** How far a pull must go, and how high the header stands while a refresh runs. */
export const headerHeight = 70
const completionTime = 500
const closingTime = 250

/**
 * The refresh header: it opens with the pull, starts a refresh when let go past its height, stays open while that runs
 * and closes half a second after its end. Whoever pulls once more while it runs asks anew: so nobody has to wait for an
 * answer that doesn't come.
 */
export function useRefreshHeader(
  isRefreshing: () => boolean,
  /** Nothing where a pull only shows that the list has begun. */
  refreshOf: () => (() => unknown) | undefined,
) {
  const state = shallowRef<RefreshState>('inactive')
  const height = ref(0)
  /** Refreshes that pulls have started; a list may still decide not to show them. */
  const pulled = ref(0)
  const isRunning = () => pulled.value > 0 || isRefreshing()
  /** How far the header was open when the finger began. */
  let openBefore = 0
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
      openBefore = height.value
      state.value = 'drag'
    }
    height.value = openBefore + distance
  }

  async function onRelease() {
    if (state.value !== 'drag') return
    const refresh = refreshOf()
    if (height.value - openBefore < headerHeight || !refresh) return isRunning() ? open() : close()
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
