import type { InjectionKey, Ref } from 'vue'

/** A list, and the place at its top where the head stands while the list is in view. */
export interface HeadedList {
  scroller: HTMLElement
  room: HTMLElement
}

/** What the lists under a `CollapsingHead` have to do with it. */
interface ListHead {
  /** In pixels; the rows begin below it. */
  height: Ref<number>
  /** So much of it scrolls away. */
  way: Ref<number>
  /** Where the head is now. */
  list: Ref<HeadedList | null>
  join(list: HeadedList): void
  leave(list: HeadedList): void
}

export const listHeadKey: InjectionKey<ListHead> = Symbol('listHead')

/** How far a page is pulled down, for what stands at its top, and whether a finger still holds it. */
export const pullKey: InjectionKey<Ref<{ distance: number; isHeld: boolean }>> = Symbol('pull')
