import { expect, test } from 'vitest'
import { parseInteger, parseNumber } from './parsing'

test.each([
  [' 12.5 ', 12.5, 12],
  ['1e3', 1000, 1000],
  ['-3.5', -3.5, -3],
  ['', null, null],
  ['abc', null, null],
])('parses the number “%s”', (text, number, whole) => {
  expect([parseNumber(text), parseInteger(text)]).toEqual([number, whole])
})
