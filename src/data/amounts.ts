import Big from 'big.js'
import type { Amount } from './records'

type MaybeAmount = Amount | null | undefined

const write = (amount: MaybeAmount, form: (exact: Big) => string) =>
  amount == null ? '' : form(new Big(amount))

/** 25 as 25.0, and 12.50 as 12.5. */
export const withDecimal = (amount: MaybeAmount) =>
  write(amount, (exact) => (exact.eq(exact.round(0)) ? exact.toFixed(1) : exact.toFixed()))

/** 25.0 as 25. */
export const withoutZeros = (amount: MaybeAmount) => write(amount, (exact) => exact.toFixed())

/** 25 as 25.00. */
export const withTwoDecimals = (amount: MaybeAmount) => write(amount, (exact) => exact.toFixed(2))

/** 25 as 25, and 25.0 as 25.0: as the server sent it. */
export const asSent = (amount: MaybeAmount) =>
  typeof amount === 'number' && Number.isInteger(amount) ? withoutZeros(amount) : withDecimal(amount)
