import type { VirtualizerHandle } from 'virtua/vue'
import { nextTick, watch } from 'vue'

interface KeptList<T> {
  scroller: HTMLElement
  startMargin: number
  columns: T[][]
  /** Of each column. */
  views: (VirtualizerHandle | null)[] | null
  keyOf: (item: T) => unknown
}

/** What is being read stays where it is when others come or go above it. At the top, what is new comes into view. */
export function useKeptPlace<T>(list: () => KeptList<T>) {
  watch(
    () => list().columns,
    async (columns, [before]) => {
      const { scroller, startMargin, keyOf, views } = list()
      const first = views?.[0]?.findItemIndex(scroller.scrollTop)
      if (!first) return
      const places = new Map(
        columns.flatMap((items, column) => items.map((item, index) => [keyOf(item), [column, index]])),
      )
      const read = before.findIndex(
        (item, index) => index >= first && keyOf(item) != null && places.has(keyOf(item)),
      )
      if (read < 0) return
      const place = places.get(keyOf(before[read]))!
      if (place[1] === read) return
      const offset = scroller.scrollTop - startMargin - views![0]!.getItemOffset(read)
      await nextTick()
      views?.[place[0]]?.scrollToIndex(place[1], { offset })
    },
  )
}
