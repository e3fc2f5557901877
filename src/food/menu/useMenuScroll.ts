import { onMounted, ref, watch, type Ref } from 'vue'
import { unit } from '@/framework/views/designUnits'
import type { layOutMenu } from './layOutMenu'

type Layout = ReturnType<typeof layOutMenu>

/** Rows are put into the page and taken out of it by so many design units of scrolling. */
const step = 200

/**
 * Where a menu is scrolled to: the category at the top, which is marked, and the rows in view. All places are looked
 * up, so the mark is right however fast the list moves.
 */
export function useMenuScroll(
  layout: Ref<Layout>,
  scroller: () => HTMLElement | null | undefined,
  list: Ref<HTMLElement | null>,
) {
  const current = ref(0)
  const passed = ref(0)
  /** A tap on a category moves the list. */
  let isMoving = false

  /** How far the list has gone beneath what stays at the top of the page, in pixels. */
  function distance() {
    const covered = parseFloat(getComputedStyle(list.value!).scrollMarginTop) || 0
    return covered + scroller()!.getBoundingClientRect().top - list.value!.getBoundingClientRect().top
  }

  function follow() {
    // A list can still be scrolled while its page moves out.
    if (!list.value || !scroller()) return
    const place = distance() / unit()
    passed.value = Math.floor(place / step) * step
    // Browsers scroll to whole pixels.
    if (!isMoving)
      current.value = Math.max(
        0,
        layout.value.starts.findLastIndex((start) => start <= place + 1),
      )
  }

  function show(category: number) {
    if (category === current.value) return
    current.value = category
    isMoving = true
    const element = scroller()!
    const way = layout.value.starts[category] * unit() - distance()
    const longest = 2 * element.clientHeight
    const top = element.scrollTop + way
    // From far away only the last part of the way is to be seen.
    if (Math.abs(way) > longest) element.scrollTop = top - Math.sign(way) * element.clientHeight
    element.scrollTo({ top, behavior: 'smooth' })
  }

  /** The list has arrived, or a finger has stopped it. */
  function settle() {
    isMoving = false
    follow()
  }
  onMounted(follow)
  watch(layout, settle, { flush: 'post' })

  const rows = () => {
    const [from, to] = [passed.value - 2 * step, passed.value + innerHeight / unit() + 3 * step]
    return layout.value.rows.filter(({ top }) => top > from && top < to)
  }
  return { current, rows, follow, show, settle }
}
