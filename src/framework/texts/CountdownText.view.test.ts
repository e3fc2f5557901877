import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { show } from '../views/testViews'
import CountdownText from './CountdownText.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  { seconds: 65, passed: 0, text: '--:--:--' },
  { seconds: 65, passed: 1, text: '00:01:04' },
  { seconds: 7200, passed: 1, text: '1:59:59' },
  { seconds: 3600, passed: 1, text: '00:59:59' },
  { seconds: 2, passed: 2, text: '00:00:00' },
  { seconds: 2, passed: 3, text: '00:00:00', isOver: true },
  { seconds: 0, passed: 1, text: '--:--:--', isOver: true },
])('shows $text after $passed of $seconds seconds', async ({ seconds, passed, text, isOver = false }) => {
  const onFinished = vi.fn()
  const place = show(() => h(CountdownText, { seconds, onFinished }))
  await vi.advanceTimersByTimeAsync(passed * 1000 + 100)
  expect(place.textContent).toBe(text)
  expect(onFinished).toHaveBeenCalledTimes(isOver ? 1 : 0)
})
