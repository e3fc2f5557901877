import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, type CSSProperties } from 'vue'
import { links } from '@/platform/links'
import HtmlContentView from './HtmlContentView.vue'
import { show } from '../views/testViews'

test.each([
  ['<p onclick="alert(1)">你好<script>alert(1)</' + 'script></p>', '<p>你好</p>'],
  ['<style>p{}</style><form><input><button>提交</button></form>正文', '提交正文'],
  ['<iframe src="https://a.cn"></iframe><b>粗</b>', '<b>粗</b>'],
  ['<img src="file:///etc/passwd"><img src="data:image/png;base64,AA">文', '文'],
])('%s shows as %s', (html, shown) => {
  const place = show(() => h(HtmlContentView, { html }))
  expect(place.querySelector('.html-content')!.innerHTML.replace(/<!--.*?-->/g, '')).toBe(shown)
})

test('a line break shows only where the page wants it', () => {
  const breakOf = (styles: Record<string, CSSProperties>) =>
    getComputedStyle(show(() => h(HtmlContentView, { html: '一<br>二', styles })).querySelector('br')!)
      .display
  expect(breakOf({})).toBe('none')
  expect(breakOf({ br: { display: 'inline' } })).toBe('inline')
})

test('a link never moves the browser; the checked opener gets it', async () => {
  const open = vi.spyOn(links, 'open').mockResolvedValue(true)
  vi.spyOn(links, 'canOpen').mockResolvedValue(true)
  show(() => h(HtmlContentView, { html: '<a href="tel:02112345678" target="_blank">拨打</a>' }))
  const link = page.getByRole('link', { name: '拨打' })
  await expect.element(link).not.toHaveAttribute('href')
  await link.click()
  await vi.waitFor(() => expect(open).toHaveBeenCalledWith('tel:02112345678'))
})
