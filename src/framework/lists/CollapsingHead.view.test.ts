/*
 * Scrolls real lists under a shared head and measures where head, bar and rows end up. `headed`
 * builds the tabs and returns helpers: `list` finds a scroller, `at` measures a text and `change`
 * switches the tab. Positions follow from the fixed heights: at rest the bar is at 200 and the
 * list at 240, and scrolling moves both up until the bar reaches the top. Measurements are mostly
 * polled, because the layout follows a scroll or a tab change with a delay.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { show } from '../views/testViews'
import CollapsingHead from './CollapsingHead.vue'
import RefreshScroll from './RefreshScroll.vue'

const block = (height: number, text: string) => h('div', { style: `height: ${height}px` }, text)

/** A head of 200 pixels and a bar of 40, above lists of these heights. */
function headed(heights: number[], first = 0) {
  const tab = ref(first)
  const place = show(() =>
    h('div', { style: 'height: 400px' }, [
      h(
        CollapsingHead,
        {
          count: heights.length,
          modelValue: tab.value,
          'onUpdate:modelValue': (now: number | undefined) => (tab.value = now!),
        },
        {
          head: () => block(200, '头部'),
          bar: () => block(40, '标签'),
          default: ({ index }: { index: number }) =>
            h(RefreshScroll, { class: 'h-full', 'data-list': index }, () =>
              block(heights[index], `列表${index}`),
            ),
        },
      ),
    ]),
  )
  const list = (index: number) => place.querySelector<HTMLElement>(`[data-list="${index}"]`)!
  const frame = () => place.firstElementChild!.getBoundingClientRect()
  // Left and top relative to the frame, so the results don't depend on where the test page places
  // it.
  const at = (text: string) => {
    const { left, top } = page.getByText(text, { exact: true }).element().getBoundingClientRect()
    return [left - frame().left, top - frame().top]
  }
  const change = async (to: number) => {
    tab.value = to
    // The head's element moves into the visible list. Measuring before it has arrived would give
    // the place in the old tab.
    await expect.poll(() => list(to)?.contains(page.getByText('头部').element())).toBe(true)
  }
  return { list, at, change }
}

test('scrolls the head away with the list, even a short one, and keeps the bar', async () => {
  const { list, at } = headed([50])
  // The content is only 50 high but gets 400 + 200 = 600, the frame plus the head. Without that
  // room a short list couldn't scroll the head away.
  await expect.poll(() => list(0).scrollHeight).toBe(600)
  expect(at('列表0')).toEqual([0, 240])
  list(0).scrollTop = 120
  await expect.poll(() => at('标签')).toEqual([0, 80])
  // The browser limits this to 600 - 400 = 200, just enough to hide the head. The list then starts
  // at 240 - 200 = 40, right below the bar.
  list(0).scrollTop = 9999
  await expect.poll(() => at('标签')).toEqual([0, 0])
  expect(at('列表0')).toEqual([0, 40])
})

test('shows the same part of the head in all tabs, and keeps each tab’s scroll position once it has collapsed', async () => {
  const { list, at, change } = headed([2000, 30, 2000])
  await expect.poll(() => at('列表0')).toEqual([0, 240])
  list(0).scrollTop = 120
  await expect.poll(() => at('标签')).toEqual([0, 80])
  await change(1)
  // The second tab takes over the 120 pixels scrolled in the first: its bar is at 200 - 120 = 80
  // and its list 40 below that.
  expect([at('标签'), at('列表1')]).toEqual([
    [0, 80],
    [0, 120],
  ])
  await change(0)
  list(0).scrollTop = 900
  await change(2)
  // The head was collapsed, so a tab that was never scrolled that far starts right below the bar,
  // not at 900 like the first one.
  expect(at('列表2')).toEqual([0, 40])
  await change(0)
  expect(list(0).scrollTop).toBe(900)

  // At the top of one list, the others return to theirs.
  await change(2)
  list(2).scrollTop = 0
  await change(0)
  // The open head is shared again, so the first list gives up its 900.
  expect(at('列表0')).toEqual([0, 240])
})

test('opens on a later tab', async () => {
  const { list, at } = headed([2000, 2000], 1)
  await expect.poll(() => at('列表1')).toEqual([0, 240])
  list(1).scrollTop = 120
  await expect.poll(() => at('标签')).toEqual([0, 80])
})

test('keeps the head in place while the tabs move sideways', async () => {
  const { list, at } = headed([2000, 2000])
  // The range is measured after rendering. Scrolling earlier would test a head without a known
  // height.
  await expect.poll(() => getComputedStyle(list(0)).getPropertyValue('--head-range')).toBe('200px')
  list(0).scrollTop = 50
  const tabs = list(0).closest('[role=tabpanel]')!.parentElement!
  // Snapping would pull the tabs back to a full page, and the position of 100 wouldn't last.
  tabs.style.scrollSnapType = 'none'
  tabs.scrollLeft = 100
  await expect.poll(() => at('列表0')[0]).toBe(-100)
  await expect.poll(() => at('头部')).toEqual([0, -50])
  // The neighbour comes in from the right and is already scrolled by the same 50: 240 - 50 = 190.
  await expect.poll(() => at('列表1')).toEqual([tabs.clientWidth - 100, 190])
})

test('shows the returning part when the user scrolls back, but not when the app does', async () => {
  const place = show(() =>
    h('div', { style: 'height: 400px' }, [
      h(CollapsingHead, null, {
        head: () => block(200, '头部'),
        returning: () => block(60, '店名'),
        bar: () => block(40, '标签'),
        default: () => h(RefreshScroll, { class: 'h-full', 'data-list': 0 }, () => block(2000, '列表')),
      }),
    ]),
  )
  const list = place.querySelector<HTMLElement>('[data-list]')!
  const barAt = () => {
    const { top } = page.getByText('标签').element().getBoundingClientRect()
    return Math.round(top - place.firstElementChild!.getBoundingClientRect().top)
  }
  const scrollTo = async (top: number, barTop: number) => {
    list.scrollTop = top
    await expect.poll(barAt).toBe(barTop)
  }
  // At rest the bar is below both parts: 200 + 60 = 260.
  await expect.poll(barAt).toBe(260)
  await scrollTo(900, 0)
  await scrollTo(800, 0)
  // Scrolling back from 900 to 800 by code left the bar at 0. The wheel event marks the next
  // scroll as the user's, so at 700 the part of 60 pixels appears above the bar.
  list.dispatchEvent(new WheelEvent('wheel', { bubbles: true }))
  await scrollTo(700, 60)
  // Scrolling down by 50 hides the whole part, although it is 60 high.
  await scrollTo(750, 0)
})
