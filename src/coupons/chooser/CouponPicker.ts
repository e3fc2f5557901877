import Big from 'big.js'
import { reportError } from '@/framework/reportError'
import type { Amount } from '@/data/records'
import type { CouponOrder } from '../couponRecords'
import {
  computeCouponReduction,
  fetchUsableCoupons,
  type CouponBizType,
  type Purchase,
} from './usableCoupons'

type CouponChange = (coupon: CouponOrder | null, reduction: Amount) => void

/**
 * The coupon of a checkout: which ones can be used, which one is chosen, and what it takes off. A field of the
 * checkout's controller.
 */
export class CouponPicker {
  usableCoupons: CouponOrder[] = []
  maxReduction: Amount = 0
  selected: CouponOrder | null = null
  reduction: Amount = 0

  private purchase?: Purchase
  /** Counts what has been asked; an answer to anything but the last question is out of date. */
  private asked = 0

  constructor(
    private readonly kind: CouponBizType,
    public onChange?: CouponChange,
  ) {}

  /** The choice goes at once, because it was made for another purchase. */
  setProducts(productIds: string[], total: Amount) {
    const purchase = { kind: this.kind, productIds, total }
    this.purchase = purchase
    this.settle(null, 0)
    return this.ask(async (isNewest) => {
      const { selected, maxReducePrice } = await fetchUsableCoupons(purchase)
      if (!isNewest()) return
      this.usableCoupons = selected
      this.maxReduction = maxReducePrice ?? 0
      await this.compute(purchase, isNewest)
    })
  }

  async select(coupon: CouponOrder | null) {
    const { purchase } = this
    if (!purchase) return
    this.selected = coupon
    await this.ask((isNewest) => this.compute(purchase, isNewest))
  }

  private async compute(purchase: Purchase, isNewest: () => boolean) {
    const { selected } = this
    const reduction = await computeCouponReduction(selected?.orderNo ? [selected.orderNo] : [], purchase)
    if (isNewest()) this.settle(selected, Big(reduction).gt(purchase.total) ? purchase.total : reduction)
  }

  private async ask(question: (isNewest: () => boolean) => Promise<void>) {
    const number = ++this.asked
    const isNewest = () => number === this.asked
    try {
      await question(isNewest)
    } catch (error) {
      reportError(error)
      if (isNewest()) this.settle(null, 0)
    }
  }

  private settle(coupon: CouponOrder | null, reduction: Amount) {
    this.selected = coupon
    this.reduction = reduction
    this.onChange?.(coupon, reduction)
  }
}
