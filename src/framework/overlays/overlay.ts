import { shallowRef } from 'vue'
import type { PageRoute } from '../navigation/pageRoute'

interface Overlay {
  kind: 'loading' | 'toast' | 'success' | 'error'
  text: string
  /** From 0 to 1. */
  progress?: number
  /** The page that is loading. */
  page?: PageRoute
}

const last = shallowRef<Overlay | null>(null)

/** The app's one loading indicator or toast, which `OverlayView` draws. An indicator goes with its page. */
export const overlay = {
  get shown() {
    return last.value?.page?.isOpen === false ? null : last.value
  },
  set shown(shown) {
    clearTimeout(ending)
    last.value = shown
  },
}

let ending: ReturnType<typeof setTimeout> | undefined

export function showFor(duration: number, shown: Overlay) {
  overlay.shown = shown
  ending = setTimeout(() => (overlay.shown = null), duration)
}
