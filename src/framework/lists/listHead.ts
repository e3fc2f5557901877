import type { InjectionKey, Ref } from 'vue'

/** A list in a `CollapsingHead`. */
export interface HeadedList {
  scroller: HTMLElement
  /** Contains the head while the list is visible. */
  room: HTMLElement
}

/** Provided by a `CollapsingHead` to its lists. */
interface ListHead {
  /** In pixels. */
  height: Ref<number>
  /** Distance that the head scrolls, in pixels. */
  scrollRange: Ref<number>
  /** The list that contains the head. */
  list: Ref<HeadedList | null>
  join(list: HeadedList): void
  leave(list: HeadedList): void
}

export const listHeadKey: InjectionKey<ListHead> = Symbol('listHead')

/** How far the page is pulled down, in pixels, and whether it is still held. For pictures at its top. */
export const pullKey: InjectionKey<Ref<{ distance: number; isHeld: boolean }>> = Symbol('pull')
