import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Debouncer } from './Debouncer'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('runs only the last of several quick calls, and none after `cancel`', () => {
  const debouncer = new Debouncer(300)
  const acted: number[] = []
  for (const call of [1, 2, 3]) {
    debouncer.run(() => acted.push(call))
    vi.advanceTimersByTime(100)
  }
  vi.advanceTimersByTime(199)
  expect(acted).toEqual([])
  vi.advanceTimersByTime(1)
  expect(acted).toEqual([3])

  debouncer.run(() => acted.push(4))
  debouncer.cancel()
  vi.runAllTimers()
  expect(acted).toEqual([3])
})
