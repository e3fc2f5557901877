import { shallowReactive, shallowRef } from 'vue'
import type { PageRoute } from '../navigation/pageRoute'
import { pages } from '../navigation/pageStack'

interface Overlay {
  kind: 'loading' | 'toast' | 'success' | 'error'
  text: string
  /** From 0 to 1. */
  progress?: number
}

const toast = shallowRef<Overlay | null>(null)
/** Each covers only its own page, so pages that open above can be used. */
const indicators = shallowReactive(new Map<PageRoute | undefined, Overlay>())

/** There is only one loading indicator or toast at a time. */
export const overlay = {
  get shown() {
    return toast.value ?? indicators.get(pages.current) ?? null
  },
  set shown(shown) {
    clearTimeout(ending)
    toast.value = shown
    indicators.delete(pages.current)
  },
}

let ending: ReturnType<typeof setTimeout> | undefined

export function showFor(duration: number, shown: Overlay) {
  overlay.shown = shown
  ending = setTimeout(() => (toast.value = null), duration)
}

/** Whether any page has an indicator, even a covered one. */
export const isLoading = () => indicators.size > 0

/** Returns the function that ends the indicator. */
export function showOn(page: PageRoute | undefined, indicator: Overlay) {
  if (page === pages.current) overlay.shown = null
  indicators.set(page, indicator)
  return () => {
    if (indicators.get(page) === indicator) indicators.delete(page)
  }
}
