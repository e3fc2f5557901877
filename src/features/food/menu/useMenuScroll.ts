import { onMounted, ref, watch, type Ref } from 'vue'
import { unit } from '@/framework/views/designUnits'
import type { layOutMenu } from './layOutMenu'

type Layout = ReturnType<typeof layOutMenu>

/** The rendered rows are updated after this many design units of scrolling. */
const step = 200

/** Returns the category at the top and the rows in view. */
export function useMenuScroll(
  layout: Ref<Layout>,
  scroller: () => HTMLElement | null | undefined,
  list: Ref<HTMLElement | null>,
) {
  const current = ref(0)
  const passed = ref(0)
  /** The scroll position that a tap on a category leads to. */
  let target: number | null = null

  const lengthOf = (name: 'scrollMarginTop' | 'scrollPaddingTop') =>
    parseFloat(getComputedStyle(list.value!)[name]) || 0

  /** How far the list has scrolled below the fixed top of the page, in pixels. */
  function distance() {
    const covered = lengthOf('scrollMarginTop')
    return covered + scroller()!.getBoundingClientRect().top - list.value!.getBoundingClientRect().top
  }

  function onScroll() {
    const element = scroller()
    // Scroll events can still arrive while the page is closing.
    if (!list.value || !element) return
    // The returned part of the page's head covers the list too.
    const place = (distance() + lengthOf('scrollPaddingTop')) / unit()
    passed.value = Math.floor(place / step) * step
    // Browsers round scroll positions to whole pixels.
    if (target !== null && Math.abs(element.scrollTop - target) <= 1) target = null
    if (target !== null) return
    const atTop = layout.value.starts.findLastIndex((start) => start <= place + 1)
    current.value = Math.max(0, atTop)
  }

  function scrollToCategory(category: number) {
    if (category === current.value) return
    current.value = category
    const element = scroller()!
    const way = layout.value.starts[category] * unit() - distance()
    const top = Math.min(element.scrollTop + way, element.scrollHeight - element.clientHeight)
    target = top
    // Jumps close to a distant category, and animates only the rest.
    const seen = element.clientHeight
    if (Math.abs(way) > 2 * seen) element.scrollTop = top - Math.sign(way) * seen
    element.scrollTo({ top, behavior: 'smooth' })
  }

  const forgetTarget = () => void (target = null)

  onMounted(onScroll)
  watch(
    layout,
    () => {
      forgetTarget()
      onScroll()
    },
    { flush: 'post' },
  )

  const rows = () => {
    const [from, to] = [passed.value - step, passed.value + innerHeight / unit() + 2 * step]
    return layout.value.rows.filter(({ top }) => top > from && top < to)
  }
  return { current, rows, onScroll, scrollToCategory, forgetTarget }
}
