import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { show } from '../views/testViews'
import KeywordLinkText from './KeywordLinkText.vue'
import MessageCarousel from './MessageCarousel.vue'

test('links all keywords, and prefers the first one in the list', async () => {
  const onTap = vi.fn()
  const text = '请阅读《协议》和《协议(二)》，再看《协议》吧。'
  const place = show(() =>
    h(KeywordLinkText, { text, keywords: ['《协议(二)》', '《协议》', '《协'], onTap }),
  )
  expect(place.textContent).toBe(text)
  await page.getByRole('button', { name: '《协议(二)》' }).click()
  await page.getByRole('button', { name: '《协议》' }).last().click()
  expect(onTap.mock.calls).toEqual([['《协议(二)》'], ['《协议》']])
})

test('rotates messages, reports taps on moving ones, and keeps a single one', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  try {
    const lines = ref(['停水', '开会'])
    const onTap = vi.fn()
    const place = show(() => h(MessageCarousel, { lines: lines.value, onTap }))
    const buttons = () => [...place.querySelectorAll('button')]
    const shown = async (time: number) => {
      await vi.advanceTimersByTimeAsync(time)
      return buttons().at(-1)!.textContent!.trim()
    }
    expect([await shown(0), await shown(3000)]).toEqual(['停水', '开会'])
    buttons().forEach((button) => button.click())
    expect(onTap.mock.calls).toEqual([[0], [1]])
    expect(await shown(3000)).toBe('停水')
    lines.value = ['放假']
    expect([await shown(0), vi.getTimerCount()]).toEqual(['放假', 0])
  } finally {
    vi.useRealTimers()
  }
})
