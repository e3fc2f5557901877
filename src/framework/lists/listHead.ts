import type { InjectionKey, Ref } from 'vue'

export interface HeadedList {
  scroller: HTMLElement
  /** Contains the head while the list is visible. */
  room: HTMLElement
}

interface ListHead {
  /** In pixels, like `scrollRange`. */
  height: Ref<number>
  /** Distance that the head scrolls. */
  scrollRange: Ref<number>
  list: Ref<HeadedList | null>
  join(list: HeadedList): void
  leave(list: HeadedList): void
}

export const listHeadKey: InjectionKey<ListHead> = Symbol('listHead')

/** How far the page is pulled down, in pixels, and whether it is still held. For pictures at its top. */
export const pullKey: InjectionKey<Ref<{ distance: number; isHeld: boolean }>> = Symbol('pull')
