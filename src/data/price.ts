import { withDecimal } from './amounts'
import type { Amount } from './records'

type MaybeAmount = Amount | null | undefined

/** "￥25.0", or "" for a missing amount. */
export const price = (amount: MaybeAmount, sign = '￥') => (amount == null ? '' : sign + withDecimal(amount))

/** False for a missing amount. */
export const isFree = (amount: MaybeAmount) => amount != null && Number(amount) === 0

export const priceOrFree = (amount: MaybeAmount, sign?: string) =>
  isFree(amount) ? '免费' : price(amount, sign)
