import { expect, test } from 'vitest'
import { formatDate } from '@/data/dates'
import { dateTimeColumns, nearestTime } from './dateTimeWheels'

const range = { earliest: new Date(2025, 11, 30, 22, 52), latest: new Date(2026, 2, 1, 10, 3) }

test.each([
  { shown: new Date(2025, 11, 30, 22, 55), offers: '2025-2026 12-12 30-31 22-23 55-55' },
  { shown: new Date(2025, 11, 30, 23, 0), offers: '2025-2026 12-12 30-31 22-23 0-55' },
  { shown: new Date(2026, 1, 7, 9, 30), offers: '2025-2026 1-3 1-28 0-23 0-55' },
  { shown: new Date(2026, 2, 1, 10, 0), offers: '2025-2026 1-3 1-1 0-10 0-0' },
])('offers $offers at $shown', ({ shown, offers }) => {
  const columns = dateTimeColumns(shown, range)
  expect(columns.map((options) => `${options[0].value}-${options.at(-1)!.value}`).join(' ')).toBe(offers)
})

test.each([
  { wheels: [2026, 2, 31, 9, 30], time: '2026-02-28 09:30' },
  { wheels: [2025, 12, 31, 23, 58], time: '2026-01-01 00:00' },
  { wheels: [2025, 12, 30, 22, 0], time: '2025-12-30 22:55' },
  { wheels: [2026, 3, 9, 12, 0], time: '2026-03-01 10:00' },
])('corrects $wheels to $time', ({ wheels, time }) => {
  expect(formatDate(nearestTime(wheels, range), 'yyyy-MM-dd HH:mm')).toBe(time)
})
