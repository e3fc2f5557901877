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
  /** Where a tap on a category is moving the list. */
  let target: number | null = null

  const lengthOf = (name: 'scrollMarginTop' | 'scrollPaddingTop') =>
    parseFloat(getComputedStyle(list.value!)[name]) || 0

  /** How far the list has gone beneath what stays at the top of the page, in pixels. */
  function distance() {
    const covered = lengthOf('scrollMarginTop')
    return covered + scroller()!.getBoundingClientRect().top - list.value!.getBoundingClientRect().top
  }

  function follow() {
    const element = scroller()
    // A list can still be scrolled while its page moves out.
    if (!list.value || !element) return
    // What has come back of the page's head lies over it too.
    const place = (distance() + lengthOf('scrollPaddingTop')) / unit()
    passed.value = Math.floor(place / step) * step
    // Browsers scroll to whole pixels.
    if (target !== null && Math.abs(element.scrollTop - target) <= 1) target = null
    if (target !== null) return
    const atTop = layout.value.starts.findLastIndex((start) => start <= place + 1)
    current.value = Math.max(0, atTop)
  }

  function show(category: number) {
    if (category === current.value) return
    current.value = category
    const element = scroller()!
    const way = layout.value.starts[category] * unit() - distance()
    const top = Math.min(element.scrollTop + way, element.scrollHeight - element.clientHeight)
    target = top
    // From far away only the last part of the way is to be seen.
    const seen = element.clientHeight
    if (Math.abs(way) > 2 * seen) element.scrollTop = top - Math.sign(way) * seen
    element.scrollTo({ top, behavior: 'smooth' })
  }

  /** A finger has taken the list, wherever it was going. */
  const take = () => void (target = null)

  onMounted(follow)
  watch(
    layout,
    () => {
      take()
      follow()
    },
    { flush: 'post' },
  )

  const rows = () => {
    const [from, to] = [passed.value - step, passed.value + innerHeight / unit() + 2 * step]
    return layout.value.rows.filter(({ top }) => top > from && top < to)
  }
  return { current, rows, follow, show, take }
}
