/*
 * Checks the day and time texts on both sides of midnight in China, which is 16:00 UTC, with the
 * clock set to each instant.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { dayText } from './days.ts'
import { timeText } from './orders/order.ts'

afterEach(() => void vi.useRealTimers())

test.each([
  ['2027-01-01T15:59:59Z', '2027-01-01', '2027-01-01 23:59:59'],
  ['2027-01-01T16:00:00Z', '2027-01-02', '2027-01-02 00:00:00'],
])('converts %s to %s in China', (now, day, time) => {
  vi.useFakeTimers({ now: new Date(now) })
  expect([dayText(new Date()), timeText(Date.now())]).toEqual([day, time])
})
