import { shallowRef } from 'vue'
import type { PageRoute } from '../navigation/pageRoute'

interface Overlay {
  kind: 'loading' | 'toast' | 'success' | 'error'
  text: string
  /** From 0 to 1. */
  progress?: number
  /** The indicator disappears when this page closes. */
  page?: PageRoute
}

const last = shallowRef<Overlay | null>(null)

/** There is only one loading indicator or toast at a time. */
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
