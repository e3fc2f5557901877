import Big from 'big.js'
import { reportError } from '@/framework/reportError'
import { newest } from '@/framework/timing/newest'
import type { Amount } from '@/data/records'
import {
  computeCouponReduction,
  fetchUsableCoupons,
  type CouponBizType,
  type Purchase,
  type UsableCoupon,
} from './usableCoupons'

/**
 * The coupon of a checkout: which ones can be used, which one is chosen, and what it takes off. A field of the
 * checkout's controller. Coupon and reduction always belong together, so that what shows can be ordered, but for the
 * moments in which a change is still being computed.
 */
export class CouponPicker {
  usableCoupons: UsableCoupon[] = []
  maxReduction: Amount = 0
  selected: UsableCoupon | null = null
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

  /** What the order says of it. A coupon that takes nothing off stays the user's. */
  get orderFields() {
    const orderNo = this.selected?.orderNo
    return orderNo && Number(this.reduction) > 0 ? { couponOrderNos: [orderNo] } : {}
  }

  /** Drops the chosen coupon, unless it is the one to keep and the purchase can still take it. */
  async setProducts(productIds: string[], total: Amount, kept: UsableCoupon | null = null) {
    const purchase = { kind: this.kind, productIds, total }
    if (!kept || total !== this.purchase?.total) this.settle(null, 0)
    this.purchase = purchase
    this.isLooking = true
    await Promise.all([this.loadUsable(purchase), this.compute(purchase, kept)])
    const { selected } = this
    if (selected && !this.usableCoupons.some(({ orderNo }) => orderNo === selected.orderNo))
      await this.select(null)
  }

  /** Those that were offered before stay when the new ones can't be had: the server says what they take off. */
  private async loadUsable(purchase: Purchase) {
    try {
      const usable = await this.askUsable(purchase)
      // Another purchase has taken this one's place.
      if (!usable) return
      // What costs nothing would only use one up.
      this.usableCoupons = Number(purchase.total) > 0 ? usable.selected : []
      this.maxReduction = usable.maxReducePrice ?? 0
    } catch (error) {
      reportError(error)
    }
    this.isLooking = false
  }

  async select(coupon: UsableCoupon | null) {
    if (this.purchase) await this.compute(this.purchase, coupon)
  }

  /** A coupon whose reduction can't be told leaves things as they were. */
  private async compute(purchase: Purchase, coupon: UsableCoupon | null) {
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

  private settle(coupon: UsableCoupon | null, reduction: Amount) {
    this.selected = coupon
    this.reduction = reduction
  }
}
