import { expect, test } from 'vitest'
import { asSent, withDecimal, withoutZeros, withTwoDecimals } from './amounts'

test.each([
  [10, '10.0', '10', '10.00', '10'],
  ['10.0', '10.0', '10', '10.00', '10.0'],
  ['12.50', '12.5', '12.5', '12.50', '12.5'],
  [59.699999999999996, '59.7', '59.7', '59.70', '59.7'],
  [1.005, '1.005', '1.005', '1.01', '1.005'],
  [
    '9007199254740993.0',
    '9007199254740993.0',
    '9007199254740993',
    '9007199254740993.00',
    '9007199254740993.0',
  ],
  [null, '', '', '', ''],
])('writes %s in each notation', (amount, ...written) => {
  expect([withDecimal, withoutZeros, withTwoDecimals, asSent].map((write) => write(amount))).toEqual(written)
})
