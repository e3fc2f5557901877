/*
 * Checks the end time that is proposed after the start has moved, with a mocked picker in place of
 * the calendar sheets.
 */
import { expect, test, vi } from 'vitest'
import { pickDateTime } from '@/framework/calendar/pickDateTime'
import { pickPeriod } from './pickPeriod'

vi.mock('@/framework/calendar/pickDateTime', () => ({ pickDateTime: vi.fn() }))

/**
 * Months count from 0, so 2 is March.
 */
const march = (day: number, hour: number) => new Date(2027, 2, day, hour)

test.each([
  { change: 'a later day', start: march(16, 19), end: march(16, 21) },
  { change: 'an earlier day', start: march(1, 19), end: march(1, 21) },
  { change: 'another hour', start: march(8, 9), end: march(8, 11) },
])('proposes an end that keeps the length when the start moves to $change', async ({ start, end }) => {
  // The first call returns the new start. The second accepts whatever is proposed, so the result
  // reveals the proposed end: a start at 9 gives 11, two hours later as before.
  vi.mocked(pickDateTime)
    .mockResolvedValueOnce(start)
    .mockImplementationOnce(async (proposed) => proposed.start!)
  expect(await pickPeriod({ start: march(8, 19), end: march(8, 21) })).toEqual({ start, end })
})
