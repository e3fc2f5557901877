import { withDecimal } from './amounts'
import type { Amount } from './records'

type MaybeAmount = Amount | null | undefined

/** ￥25.0, and nothing for a missing amount. */
export const price = (amount: MaybeAmount, sign = '￥') => (amount == null ? '' : sign + withDecimal(amount))

/** A missing amount doesn't make anything free. */
export const isFree = (amount: MaybeAmount) => amount != null && Number(amount) === 0

export const priceOrFree = (amount: MaybeAmount, sign?: string) =>
  isFree(amount) ? '免费' : price(amount, sign)
