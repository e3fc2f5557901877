/*
 * Moves a fake clock forward and reads from the dots which picture the carousel has turned to.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { show } from '../views/testViews'
import PictureCarousel from './PictureCarousel.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

// After the last picture comes the first again, even without `loop`; a single picture has neither
// turns nor dots.
test.each([
  { loop: true, count: 3, turns: [1, 2, 0] },
  { loop: false, count: 3, turns: [1, 2, 0] },
  { loop: false, count: 1, turns: [] },
])('changes between $count pictures by itself, loop $loop: $turns', async ({ count, turns, loop }) => {
  const place = show(() => h(PictureCarousel, { loop, pictures: Array(count).fill('ic_empty') }))
  // The pictures are all the same, so only the white dot tells them apart.
  const shown = () => [...place.querySelectorAll('i')].findIndex((dot) => dot.classList.contains('bg-white'))
  for (const turn of turns) {
    // Each step is long enough for one turn and too short for two.
    await vi.advanceTimersByTimeAsync(5100)
    expect(shown()).toBe(turn)
  }
  expect(place.querySelectorAll('i')).toHaveLength(count > 1 ? count : 0)
})
