import { withDecimal } from './amounts'
import type { Amount } from './records'

type MaybeAmount = Amount | null | undefined

export const price = (amount: MaybeAmount, sign = '￥') => (amount == null ? '' : sign + withDecimal(amount))

export const isFree = (amount: MaybeAmount) => amount != null && Number(amount) === 0

export const priceOrFree = (amount: MaybeAmount, sign?: string) =>
  isFree(amount) ? '免费' : price(amount, sign)
