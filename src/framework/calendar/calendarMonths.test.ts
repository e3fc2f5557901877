import { expect, test } from 'vitest'
import { monthsBetween } from './calendarMonths'

test.each([
  { first: '2024-03-15', last: '2024-05-10', months: ['2024/3 4+31', '2024/4 0+30', '2024/5 2+31'] },
  { first: '2023-12-31', last: '2024-02-01', months: ['2023/12 4+31', '2024/1 0+31', '2024/2 3+29'] },
  { first: '2024-09-30', last: '2024-09-30', months: ['2024/9 6+30'] },
  { first: '2024-05-01', last: '2024-04-30', months: [] },
])('lists the months from $first to $last with their blanks and days', ({ first, last, months }) => {
  const found = monthsBetween(first, last)
  expect(found.map(({ year, month, blanks, days }) => `${year}/${month} ${blanks}+${days.length}`)).toEqual(
    months,
  )
  if (found.length) expect(found[0].days[0]).toBe(`${first.slice(0, 7)}-01`)
})
