import Big from 'big.js'
import { reportError } from '@/framework/reportError'
import { newest } from '@/framework/timing/newest'
import type { Amount } from '@/data/records'
import type { CouponOrder } from '../couponRecords'
import {
  computeCouponReduction,
  fetchUsableCoupons,
  type CouponBizType,
  type Purchase,
} from './usableCoupons'

/**
 * The coupon of a checkout: which ones can be used, which one is chosen, and what it takes off. A field of the
 * checkout's controller. Coupon and reduction always belong together, so that what shows can be ordered, but for the
 * moments in which a change is still being computed.
 */
export class CouponPicker {
  usableCoupons: CouponOrder[] = []
  maxReduction: Amount = 0
  selected: CouponOrder | null = null
  reduction: Amount = 0
  isComputing = false
  /** The coupons for the purchase are still to come. */
  isLooking = false

  private purchase?: Purchase
  private readonly askUsable = newest(fetchUsableCoupons)
  private readonly askReduction = newest(computeCouponReduction)

  constructor(private readonly kind: CouponBizType) {}

  /** What is left to pay of the total. */
  payableOf(total: Amount) {
    return Big(total).minus(this.reduction).toFixed()
  }

  /** What the order says of it. */
  get orderFields() {
    const orderNo = this.selected?.orderNo
    return orderNo ? { couponOrderNos: [orderNo] } : {}
  }

  /** The choice and the coupons on offer go at once, because they were for another purchase. */
  async setProducts(productIds: string[], total: Amount) {
    const purchase = { kind: this.kind, productIds, total }
    this.purchase = purchase
    this.usableCoupons = []
    this.isLooking = true
    this.settle(null, 0)
    await Promise.all([this.loadUsable(purchase), this.compute(purchase, null)])
  }

  private async loadUsable(purchase: Purchase) {
    const usable = await this.askUsable(purchase).catch((error) => {
      reportError(error)
      return null
    })
    // Another purchase has taken this one's place.
    if (usable === undefined) return
    this.isLooking = false
    this.usableCoupons = usable?.selected ?? []
    this.maxReduction = usable?.maxReducePrice ?? 0
  }

  async select(coupon: CouponOrder | null) {
    if (this.purchase) await this.compute(this.purchase, coupon)
  }

  /** A coupon whose reduction can't be told leaves things as they were. */
  private async compute(purchase: Purchase, coupon: CouponOrder | null) {
    this.isComputing = true
    try {
      const reduction = await this.askReduction(coupon?.orderNo ? [coupon.orderNo] : [], purchase)
      if (reduction === undefined) return
      this.settle(coupon, Big(reduction).gt(purchase.total) ? purchase.total : reduction)
    } catch (error) {
      reportError(error)
    }
    this.isComputing = false
  }

  private settle(coupon: CouponOrder | null, reduction: Amount) {
    this.selected = coupon
    this.reduction = reduction
  }
}
