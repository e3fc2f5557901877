import { expect, test, vi } from 'vitest'
import { slotText } from './slotText'

test.each([
  { datetime: '2026-12-31 21:00', shown: '21:00-21:30' },
  { datetime: '2027-01-01 10:00', shown: '明天 21:00-21:30' },
  { datetime: null, shown: '明天 21:00-21:30' },
])('shows the day of a time unless it is today: $datetime', ({ datetime, shown }) => {
  vi.setSystemTime(new Date(2026, 11, 31, 20))
  const slot = { datetime, text: '21:00-21:30' }
  expect(slotText(slot, [{ text: '明天', children: [slot] }])).toBe(shown)
  expect(slotText(undefined, [])).toBe('')
})
