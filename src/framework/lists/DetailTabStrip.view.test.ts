/*
 * Checks which section a strip reports while it scrolls, and how `scrollToSection` gets to one.
 * `sections` builds a strip from heights and records the reports in a mock. The heights are
 * reactive, so a test can move a section while a scroll is under way. The promise of
 * `scrollToSection` tells whether the scroll arrived or was stopped.
 */
import { expect, test, vi } from 'vitest'
import { h, reactive, ref } from 'vue'
import { show } from '../views/testViews'
import CollapsingHead from './CollapsingHead.vue'
import DetailTabStrip from './DetailTabStrip.vue'

const block = (height: number) => h('section', { style: { height: `${height}px` } })

/** Sections of these heights in a strip of 300 pixels, of which 50 are covered. */
function sections(...heights: number[]) {
  const shown = reactive(heights)
  const onSection = vi.fn<(index: number, scrollTop: number) => void>()
  const strip = ref<InstanceType<typeof DetailTabStrip>>()
  const place = show(() =>
    h('div', { style: 'height: 300px' }, [
      h(DetailTabStrip, { ref: strip, class: 'scroll-pt-[50px]', onSection }, () => shown.map(block)),
    ]),
  )
  const scroller = place.querySelector<HTMLElement>('.strip')!
  // `marked` gives the index of the latest report, or undefined before the first.
  return { shown, scroller, strip, marked: () => onSection.mock.lastCall?.[0], onSection }
}

test('reports the section at the top, and the last one at the end, even if it is short', async () => {
  const { scroller, onSection, marked } = sections(400, 500, 400, 40)
  const sectionAt = async (top: number) => {
    scroller.scrollTo({ top, behavior: 'instant' })
    // Reports come after the scroll, so wait for the one with this position before reading its
    // index.
    await expect.poll(() => onSection).toHaveBeenLastCalledWith(expect.anything(), top)
    return marked()
  }
  // They start below the bar at 0 (-50), 350, 850 and 1250, but the strip ends at 1040.
  const tops = [350, 351, 850, 851, 1039, 1040]
  const found = []
  for (const top of tops) found.push(await sectionAt(top))
  // A section counts from one pixel past its start: 350 still gives 0, and 351 gives 1. The last
  // one would start at 1250, which can't be reached, so the end at 1040 counts as its start.
  expect(found).toEqual([0, 1, 1, 2, 2, 3])
})

test('reaches a section that moves during the scroll, and reports it all the time', async () => {
  const { shown, scroller, strip, onSection } = sections(400, 500, 600, 400)
  const arrival = strip.value!.scrollToSection(2, -10)
  // The section must move while the scroll is running, not before it.
  await expect.poll(() => scroller.scrollTop).toBeGreaterThan(100)
  // Otherwise the browser could adjust the scroll position itself when the section above grows.
  scroller.style.overflowAnchor = 'none'
  shown[1] = 900
  expect(await arrival).toBe(true)
  // The target moved from 900 to 400 + 900 = 1300. Less the covered 50 and the offset of 10, that
  // is 1240.
  expect(scroller.scrollTop).toBe(1240)
  // The sections passed on the way are never reported, so a tab bar wouldn't flicker through them.
  expect(new Set(onSection.mock.calls.map(([index]) => index))).toEqual(new Set([2]))
  // It is there already.
  expect(await strip.value!.scrollToSection(2, -10)).toBe(true)
})

test('stops scrolling at a touch or another call', async () => {
  const { scroller, strip, marked } = sections(4000, 500, 600)
  const first = strip.value!.scrollToSection(1)
  await expect.poll(() => scroller.scrollTop).toBeGreaterThan(50)
  scroller.dispatchEvent(new Event('touchstart'))
  expect(await first).toBe(false)
  // The full way is 4000 - 50 = 3950, so the touch stopped it before the end.
  expect(scroller.scrollTop).toBeLessThan(3950)

  const second = strip.value!.scrollToSection(1)
  const third = strip.value!.scrollToSection(0)
  // The third call replaces the second, which resolves to false instead of staying pending.
  expect(await Promise.all([second, third])).toEqual([false, true])
  expect([scroller.scrollTop, marked()]).toEqual([0, 0])
})

test('scrolls sections below the bar of a collapsing head', async () => {
  const strip = ref<InstanceType<typeof DetailTabStrip>>()
  const place = show(() =>
    h('div', { style: 'height: 300px' }, [
      h(CollapsingHead, null, {
        head: () => block(200),
        bar: () => block(40),
        default: () => h(DetailTabStrip, { ref: strip }, () => [400, 500].map(block)),
      }),
    ]),
  )
  // The bar's height reaches the strip as scroll padding after it has been measured.
  // `scrollToSection` depends on it.
  await expect.poll(() => getComputedStyle(place.querySelector('.strip')!).scrollPaddingTop).toBe('40px')
  expect(await strip.value!.scrollToSection(1)).toBe(true)
  const { top } = place.querySelector('section + section')!.getBoundingClientRect()
  expect(top - place.getBoundingClientRect().top).toBe(40)
})
