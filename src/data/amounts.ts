import Big, { type RoundingMode } from 'big.js'
import type { Amount } from './records'

type MaybeAmount = Amount | null | undefined

/** Never with the noise that a server's sum can end in, as 59.699999999999996 does. */
const write = (amount: MaybeAmount, form: (exact: Big) => string) =>
  amount == null ? '' : form(new Big(amount).round(8))

/** Without the rounding error that a server's sum can have, as in 59.699999999999996. */
export const tidy = (amount: MaybeAmount, mode: RoundingMode = Big.roundHalfUp): Amount | null => {
  if (amount == null) return null
  const exact = new Big(amount)
  return exact.eq(exact.round(2)) ? amount : exact.round(8).round(2, mode).toNumber()
}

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
