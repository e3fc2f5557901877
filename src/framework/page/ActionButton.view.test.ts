/*
 * Checks with a fake clock that a button which appears under a quickly tapping finger doesn't take
 * those taps.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h } from 'vue'
import ActionButton from './ActionButton.vue'
import { show } from '../views/testViews'

test('ignores taps on a new button until quick tapping has paused', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const button = show(() => h(ActionButton, { text: '立即支付' })).querySelector('button')!
  const isEnabled = () => getComputedStyle(button).pointerEvents !== 'none'
  // The taps go to the body, so taps beside the button count too. The fifth comes 1000 ms after
  // the start, and the button still waits.
  for (let tap = 0; tap < 5; tap++) {
    await vi.advanceTimersByTimeAsync(200)
    document.body.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  }
  expect(isEnabled()).toBe(false)
  // The pause counts from the last tap: 400 ms without another one are enough.
  await vi.advanceTimersByTimeAsync(400)
  expect(isEnabled()).toBe(true)
})
