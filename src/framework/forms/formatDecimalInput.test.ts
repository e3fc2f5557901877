import { expect, test } from 'vitest'
import { formatDecimalInput } from './formatDecimalInput'

test.each([
  ['.5', '0.'],
  ['05', '0'],
  ['00', 'old'],
  ['0.05', '0.05'],
  ['12,5', '12.5'],
  ['1.23', '1.23'],
  ['1.234', 'old'],
  ['1.2.3', 'old'],
  ['1.00', 'old'],
  ['1.50', '1.50'],
  ['abc', 'old'],
  ['', ''],
])('changes the typed amount “%s” to “%s”', (typed, taken) => {
  expect(formatDecimalInput('old', typed)).toBe(taken)
})
