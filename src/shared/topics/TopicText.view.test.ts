import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { show } from '@/framework/views/testViews'
import TopicText from './TopicText.vue'

test.each([
  { text: '今天 #春天 来了', picked: [' #春天'] },
  { text: '#澄川里 @小满 你好', picked: ['#澄川里', ' @小满'] },
  { text: '编号a#1 和\n#换行', picked: ['#换行'] },
  { text: '看 https://www.ccl.cn/a?b=1 这里', picked: ['https://www.ccl.cn/a?b=1'] },
])('highlights $picked in "$text"', ({ text, picked }) => {
  const place = show(() => h(TopicText, { text }))
  expect([...place.querySelectorAll('span')].map(({ textContent }) => textContent)).toEqual(picked)
  expect(place.textContent).toBe(text)
})

test('stops taps on a topic, but not taps beside it', async () => {
  const onClick = vi.fn()
  show(() => h('div', { onClick }, h(TopicText, { text: '#春天 来了' })))
  await page.getByText('#春天', { exact: true }).click()
  expect(onClick).not.toHaveBeenCalled()
  await page.getByText('来了').click({ position: { x: 60, y: 5 } })
  expect(onClick).toHaveBeenCalledOnce()
})
