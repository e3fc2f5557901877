/*
 * Finds a row to hold on to in the first column, looks up its new column and index, and scrolls
 * there after rendering. The old positions must be read before `nextTick`, while `views` still has
 * the old layout.
 */
import type { VirtualizerHandle } from 'virtua/vue'
import { nextTick, watch } from 'vue'

interface KeptList<T> {
  scroller: HTMLElement
  startMargin: number
  columns: T[][]
  views: (VirtualizerHandle | null)[] | null
  keyOf: (item: T) => unknown
}

/** Keeps the visible rows in place when others are added or removed above them. At the top, new rows become visible. */
export function useKeptPlace<T>(list: () => KeptList<T>) {
  watch(
    () => list().columns,
    async (columns, [before]) => {
      const { scroller, startMargin, keyOf, views } = list()
      const first = views?.[0]?.findItemIndex(scroller.scrollTop)
      // Index 0 also stops here, so nothing is corrected at the top.
      if (!first) return
      const places = new Map(
        columns.flatMap((items, column) => items.map((item, index) => [keyOf(item), [column, index]])),
      )
      const visible = before.findIndex(
        (item, index) => index >= first && keyOf(item) != null && places.has(keyOf(item)),
      )
      if (visible < 0) return
      const place = places.get(keyOf(before[visible]))!
      if (place[1] === visible) return
      // Pixels of the row already scrolled past: 1500 - 100 - 1380 = 20.
      const offset = scroller.scrollTop - startMargin - views![0]!.getItemOffset(visible)
      await nextTick()
      views?.[place[0]]?.scrollToIndex(place[1], { offset })
    },
  )
}
