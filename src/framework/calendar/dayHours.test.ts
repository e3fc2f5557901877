import { expect, test } from 'vitest'
import { placeEntries } from './dayHours'

const at = (day: number, hour: number, minute = 0) => new Date(2024, 2, day, hour, minute)

test.each([
  {
    what: 'one after the other',
    times: [
      [at(5, 9), at(5, 10)],
      [at(5, 10), at(5, 11, 30)],
    ],
    placed: ['2+1 0/1', '3+1.5 0/1'],
  },
  {
    what: 'at the same time',
    times: [
      [at(5, 9), at(5, 12)],
      [at(5, 9, 30), at(5, 10)],
      [at(5, 10), at(5, 11)],
    ],
    placed: ['2+3 0/2', '2.5+0.5 1/2', '3+1 1/2'],
  },
  {
    what: 'over midnight',
    times: [
      [at(4, 22), at(5, 8)],
      [at(5, 23), at(6, 2)],
    ],
    placed: ['0+1 0/1', '16+1 0/1'],
  },
  { what: 'without a length', times: [[at(5, 12), at(5, 12)]], placed: ['5+0.5 0/1'] },
  {
    what: 'on another day, or before the first hour',
    times: [
      [at(4, 9), at(4, 10)],
      [at(6, 0), at(6, 1)],
      [at(5, 2), at(5, 3)],
    ],
    placed: [],
  },
])('places entries $what', ({ times, placed }) => {
  const entries = times.map(([start, end]) => ({ data: null, start, end }))
  const found = placeEntries(entries, '2024-03-05', 7, 24)
  expect(found.map(({ top, height, lane, lanes }) => `${top}+${height} ${lane}/${lanes}`)).toEqual(placed)
})
