/*
 * Makes the browser window smaller, as a keyboard does to the page, and measures whether the
 * focused field ends up above the footer.
 */
import { expect, onTestFinished, test } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { showOnPage } from '../views/testViews'
import PageScaffold from './PageScaffold.vue'

test('scrolls the focused field above the footer when the keyboard opens', async () => {
  // The margin above puts the field below the small window's edge, and the one beneath leaves room
  // to scroll it up.
  const field = h('input', { style: 'display: block; margin: 600px 0', 'aria-label': '人数' })
  const footer = () => h('div', { style: 'height: 50px' })
  const place = showOnPage(() => h(PageScaffold, { scrolls: true }, { default: () => field, footer }))
  place.style.height = '100%'
  // The window is shared, so later tests need its size back.
  onTestFinished(() => page.viewport(375, 812))
  const input = page.getByLabelText('人数')
  await expect.element(input).toBeInTheDocument()
  ;(input.element() as HTMLElement).focus({ preventScroll: true })
  // The focus came without scrolling, so only the resize can move the field.
  await page.viewport(375, 400)
  // What is left between the field and the footer: 400 px of window less 50 px of footer.
  const room = () => 400 - 50 - input.element().getBoundingClientRect().bottom
  await expect.poll(room).toBeGreaterThanOrEqual(24)
})
