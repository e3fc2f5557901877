import { expect, test, vi } from 'vitest'
import { throttleTap } from './throttleTap'

test('runs the app’s first tap at once, later ones after their interval, and drops those in between', () => {
  vi.useFakeTimers()
  const ran: string[] = []
  const tap = (name: string, interval?: number) => throttleTap(() => ran.push(name), interval)

  tap('first')
  expect(ran).toEqual(['first'])

  vi.advanceTimersByTime(100)
  tap('second')
  vi.advanceTimersByTime(100)
  tap('dropped', 100)
  vi.advanceTimersByTime(399)
  expect(ran).toEqual(['first'])
  vi.advanceTimersByTime(1)
  expect(ran).toEqual(['first', 'second'])

  tap('third', 100)
  vi.advanceTimersByTime(1000)
  expect(ran).toEqual(['first', 'second', 'third'])
})
