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

/** `selected` and `reduction` change together, once the reduction is computed. */
export class CouponPicker {
  usableCoupons: UsableCoupon[] = []
  maxReduction: Amount = 0
  selected: UsableCoupon | null = null
  reduction: Amount = 0
  isComputing = false
  isLoadingCoupons = false

  private purchase?: Purchase
  private readonly fetchUsable = newest(fetchUsableCoupons)
  private readonly computeReduction = newest(computeCouponReduction)

  constructor(private readonly kind: CouponBizType) {}

  payableOf(total: Amount) {
    return Big(total).minus(this.reduction).toFixed()
  }

  /** A coupon that takes nothing off isn't used up. */
  get orderFields() {
    const orderNo = this.selected?.orderNo
    return orderNo && Number(this.reduction) > 0 ? { couponOrderNos: [orderNo] } : {}
  }

  /** Deselects the coupon, unless it is `kept` and still usable. */
  async setProducts(productIds: string[], total: Amount, kept: UsableCoupon | null = null) {
    const purchase = { kind: this.kind, productIds, total }
    if (!kept || total !== this.purchase?.total) this.settle(null, 0)
    this.purchase = purchase
    this.isLoadingCoupons = true
    await Promise.all([this.loadUsable(purchase), this.compute(purchase, kept)])
    const { selected } = this
    if (selected && !this.usableCoupons.some(({ orderNo }) => orderNo === selected.orderNo))
      await this.select(null)
  }

  /** After a failed request the old coupons remain. The server checks them when one is selected. */
  private async loadUsable(purchase: Purchase) {
    try {
      const usable = await this.fetchUsable(purchase)
      // The purchase has changed meanwhile.
      if (!usable) return
      this.usableCoupons = Number(purchase.total) > 0 ? usable.selected : []
      this.maxReduction = usable.maxReducePrice ?? 0
    } catch (error) {
      reportError(error)
    }
    this.isLoadingCoupons = false
  }

  async select(coupon: UsableCoupon | null) {
    if (this.purchase) await this.compute(this.purchase, coupon)
  }

  private async compute(purchase: Purchase, coupon: UsableCoupon | null) {
    this.isComputing = true
    try {
      const reduction = await this.computeReduction(coupon?.orderNo ? [coupon.orderNo] : [], purchase)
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
