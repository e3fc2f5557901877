/*
 * Scrolls two lists by hand and reads the bar's opacity and title, to check that the bar follows
 * the scroller it is given and changes over when it gets another.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { showOnPage } from '../views/testViews'
import FadingAppBar from './FadingAppBar.vue'

test('fades in while the scroller moves from `start` over `length`', async () => {
  const scroller = ref<HTMLElement | null>(null)
  // 900 px of content in a box of 300 px can scroll by 600 px, enough for the largest position
  // below.
  const list = (label: string) =>
    h(
      'div',
      { 'aria-label': label, style: 'height: 300px; overflow: auto' },
      h('div', { style: 'height: 900px' }),
    )
  const place = showOnPage(() => [
    h(FadingAppBar, { title: '水彩入门', scroller: scroller.value, start: 100, length: 40 }),
    list('一'),
    list('二'),
  ])
  // The scroller is null at first, because the lists exist only after the first rendering.
  await expect.element(page.getByLabelText('一')).toBeInTheDocument()
  const [first, second] = ['一', '二'].map((label) => page.getByLabelText(label).element() as HTMLElement)
  scroller.value = first
  const opacity = () => Number(getComputedStyle(place.querySelector('header > div')!).opacity)
  const title = page.getByRole('heading', { name: '水彩入门' })

  // The opacity is (top - 100) / 40, kept between 0 and 1: 120 gives 20 / 40 = 0.5, and 90 gives
  // 0.
  for (const [top, shown] of [
    [90, 0],
    [120, 0.5],
    [500, 1],
    [110, 0.25],
  ]) {
    first.scrollTop = top
    await expect.poll(opacity).toBe(shown)
    // At exactly 0.5 there is no heading yet.
    expect(title.query() !== null).toBe(shown > 0.5)
  }
  // Another tab is selected.
  second.scrollTop = 130
  // The second list stands at 130, so the bar has to take over 30 / 40 = 0.75.
  scroller.value = second
  await expect.poll(opacity).toBe(0.75)
  // If the bar still listened to the first list, this would make it transparent.
  first.scrollTop = 0
  await expect.element(title).toBeInTheDocument()
  expect(opacity()).toBe(0.75)
})
