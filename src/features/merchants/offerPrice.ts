import { withDecimal } from '@/data/amounts'
import { isFree } from '@/data/price'
import type { Amount } from '@/data/records'

/** What something on offer costs. The sign alone says that the price isn't known: that makes nothing free. */
export const offerPrice = (price: Amount | null, write = withDecimal) =>
  isFree(price) ? '免费' : `￥${write(price)}`
