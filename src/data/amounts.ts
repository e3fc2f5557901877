import Big, { type RoundingMode } from 'big.js'
import type { Amount } from './records'

type MaybeAmount = Amount | null | undefined

/** Rounds off the floating-point errors of server sums, such as 59.699999999999996. */
const write = (amount: MaybeAmount, form: (exact: Big) => string) =>
  amount == null ? '' : form(new Big(amount).round(8))

export const fixFloatError = (amount: MaybeAmount, mode: RoundingMode = Big.roundHalfUp): Amount | null => {
  if (amount == null) return null
  const exact = new Big(amount)
  return exact.eq(exact.round(2)) ? amount : exact.round(8).round(2, mode).toNumber()
}

/** 25 becomes 25.0, and 12.50 becomes 12.5. */
export const withDecimal = (amount: MaybeAmount) =>
  write(amount, (exact) => (exact.eq(exact.round(0)) ? exact.toFixed(1) : exact.toFixed()))

export const withoutZeros = (amount: MaybeAmount) => write(amount, (exact) => exact.toFixed())

export const withTwoDecimals = (amount: MaybeAmount) => write(amount, (exact) => exact.toFixed(2))

/** Keeps the server's notation: 25 stays 25, and 25.0 stays 25.0. */
export const asSent = (amount: MaybeAmount) =>
  typeof amount === 'number' && Number.isInteger(amount) ? withoutZeros(amount) : withDecimal(amount)
