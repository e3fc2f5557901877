import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { KeyboardHeightMemory } from './KeyboardHeightMemory'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const key = 'keyboard_max_height'

/** The stored height is 400 pixels. The steps are 16 ms apart, like frames of the animation. */
test.each<[string, number[], number]>([
  ['opens in one step', [300], 300],
  ['stops lower than before', [0, 100, 200, 300], 300],
  ['stops too low for a keyboard', [0, 60, 120, 200], 400],
  ['rises higher than ever', [0, 100, 300, 450], 450],
  ['closes before it has opened', [0, 100, 300, 100, 0], 400],
])('remembers the height of a keyboard that %s', async (_, heights, max) => {
  await KeyValueStore.setJson(key, 400)
  const memory = new KeyboardHeightMemory()
  memory.load()
  for (const height of heights) {
    memory.measure(height)
    vi.advanceTimersByTime(16)
  }
  vi.advanceTimersByTime(200)
  expect(memory.max).toBe(max)

  memory.measure(0)
  expect(KeyValueStore.getJson(key)).toBe(max)
})
