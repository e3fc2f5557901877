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
])('cleans %s to %s', (html, shown) => {
  const place = show(() => h(HtmlContentView, { html }))
  expect(place.querySelector('.html-content')!.innerHTML.replace(/<!--.*?-->/g, '')).toBe(shown)
})

const picture = '<img src="asset:bg_my_holder.webp" width="20">'
test.each([
  ['<p>一<br>二</p>', 2],
  ['一<br><br>二', 3],
  ['<p><span>一<br></span><b>二</b></p>', 2],
  [`<p>一<br> ${picture}</p>`, 2],
  ['<p>一</p><br><p>二</p>', 3],
  ['<ul><li>一<br>二</li><li>三<br></li></ul>', 3],
  ['<table><tr><td>一<br>二</td></tr></table>', 2],
  ['<p>一<br><br></p><p><br></p><p><span><br></span> </p><p>二</p><br>', 2],
])('shows %s in %i lines', (html, lines) => {
  const style = { lineHeight: '40px', padding: 0 }
  const place = show(() => h(HtmlContentView, { html, style, styles: { p: { margin: 0 } } }))
  expect(Math.round(place.clientHeight / 40)).toBe(lines)
})

test('lets the page’s styles show every line break', () => {
  const styles: Record<string, CSSProperties> = { br: { display: 'inline' } }
  const place = show(() => h(HtmlContentView, { html: '<p><br></p>', styles }))
  expect(getComputedStyle(place.querySelector('br')!).display).toBe('inline')
})

const words = '清晨带露采摘当日炒制茶汤清亮回甘悠长'.repeat(4)
test.each([
  ['a fixed width', `<section style="width: 677px !important; min-width: 600px">${words}</section>`],
  ['an unbroken line', `<p style="white-space: nowrap">${words}</p><pre>${words}</pre>`],
  ['an unbroken word', `<p>${'https://a.cn/'.repeat(20)}</p>`],
  [
    'columns of fixed widths',
    `<div style="display: flex">${`<p style="flex: 0 0 300px">${words}</p>`.repeat(2)}</div>`,
  ],
  ['an absolute position', `<p style="position: absolute; left: 500px">${words}</p>`],
])('wraps a text with %s', (_what, html) => {
  const place = show(() => h(HtmlContentView, { html, style: { width: '320px' } }))
  const content = place.querySelector('.html-content')!
  expect(content.scrollWidth).toBe(320)
  expect(content.scrollHeight).toBe(content.clientHeight)
})

test.each([
  ['margin: 0 -30px', 0],
  ['margin-left: calc(10px - 50%)', 0],
  ['transform: translateX(-50%)', 0],
  ['margin: 0 auto', 110],
])('keeps a text with the style "%s" within the view', (style, left) => {
  const html = `<p style="width: 100px; ${style}">清晨</p>`
  const place = show(() => h(HtmlContentView, { html, style: { width: '320px' } }))
  const [text, view] = [place.querySelector('p')!, place].map((part) => part.getBoundingClientRect())
  expect(text.left - view.left).toBe(left)
})

test('lets a wide table scroll sideways', () => {
  const html = `<table width="750"><tr>${'<td>每年三月到五月</td>'.repeat(12)}</tr></table>`
  const place = show(() => h(HtmlContentView, { html, style: { width: '320px' } }))
  const scroller = place.querySelector('table')!.parentElement!
  scroller.scrollLeft = 1000
  const last = place.querySelector('td:last-child')!.getBoundingClientRect()
  expect(last.width).toBeGreaterThanOrEqual(4 * parseFloat(getComputedStyle(scroller).fontSize))
  expect(last.right).toBeLessThanOrEqual(scroller.getBoundingClientRect().right + 1)
})

test.each([
  ['width="750" height="1000"', 320],
  ['width="100%"', 320],
  ['width="1000%" height="20"', 320],
  ['style="width: 677px !important; height: 90px"', 320],
  ['width="40" height="40"', 40],
  ['height="40"', 44],
  ['style="height: 40px"', 44],
])('fits a picture with %s into the width and keeps its proportions', async (size, width) => {
  const html = `<img src="asset:bg_my_holder.webp" ${size}>`
  const place = show(() => h(HtmlContentView, { html, style: { width: '320px' } }))
  const picture = place.querySelector('img')!
  await picture.decode()
  const box = picture.getBoundingClientRect()
  expect(Math.round(box.width)).toBe(width)
  expect(box.height / box.width).toBeCloseTo(picture.naturalHeight / picture.naturalWidth, 2)
})

test.each([
  ['a picture', 0, `<span> ${picture}</span>清晨`],
  ['a text', 40, `清晨${picture}`],
])('indents a paragraph that starts with %s by %i pixels', (_start, indent, content) => {
  const place = show(() => h(HtmlContentView, { html: `<p style="text-indent: 40px">${content}</p>` }))
  const range = document.createRange()
  range.selectNodeContents(place.querySelector('p')!)
  expect(range.getBoundingClientRect().left - place.getBoundingClientRect().left).toBe(indent)
})

test.each(['tel:02112345678', 'weixin://dl/chat', 'alipays://platformapi/startapp?appId=1'])(
  'opens a link to %s through `openAppLink` and not in the browser',
  async (address) => {
    const open = vi.spyOn(links, 'open').mockResolvedValue(true)
    vi.spyOn(links, 'canOpen').mockResolvedValue(true)
    show(() => h(HtmlContentView, { html: `<a href="${address}" target="_blank">拨打</a>` }))
    const link = page.getByRole('link', { name: '拨打' })
    await expect.element(link).not.toHaveAttribute('href')
    await link.click()
    await expect.poll(() => open).toHaveBeenCalledWith(address)
  },
)
