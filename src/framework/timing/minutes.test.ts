import { expect, test, vi } from 'vitest'

test('changes with the clock’s minutes, not with those since the start', async () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 58, 20) })
  try {
    const { minutes } = await import('./minutes')
    const changesIn = (seconds: number) => {
      const before = minutes.value
      vi.advanceTimersByTime(seconds * 1000)
      return minutes.value - before
    }
    expect([changesIn(39), changesIn(1), changesIn(59), changesIn(1)]).toEqual([0, 1, 0, 1])
  } finally {
    vi.useRealTimers()
  }
})
