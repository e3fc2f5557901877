import { withDecimal } from '@/data/amounts'
import { isFree } from '@/data/price'
import type { Amount } from '@/data/records'

/** An unknown price is shown as the sign alone, because it doesn't mean free. */
export const offerPrice = (price: Amount | null, write = withDecimal) =>
  isFree(price) ? '免费' : `￥${write(price)}`
