import { expect, onTestFinished, test, vi } from 'vitest'
import { h } from 'vue'
import ActionButton from './ActionButton.vue'
import { show } from '../views/testViews'

test('a finger that taps on and on reaches no button that comes under it, until it has paused', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const button = show(() => h(ActionButton, { text: '立即支付' })).querySelector('button')!
  const isWithinReach = () => getComputedStyle(button).pointerEvents !== 'none'
  for (let tap = 0; tap < 5; tap++) {
    await vi.advanceTimersByTimeAsync(200)
    document.body.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  }
  expect(isWithinReach()).toBe(false)
  await vi.advanceTimersByTimeAsync(400)
  expect(isWithinReach()).toBe(true)
})
