/*
 * Runs the checkout of a voucher or a set meal, as the page's `type` says. `load` fetches the item
 * and calls `setCount`, which hands the amount to the coupon picker, and `payableAmount` is what
 * the picker leaves of that amount. `submit` places the order through the base class and opens the
 * page that follows. Change the count through `setCount`, or the coupons stay computed for the old
 * amount.
 */
import Big from 'big.js'
import { CouponPicker } from '@/features/coupons/chooser/CouponPicker'
import { CouponBizType, type UsableCoupon } from '@/features/coupons/chooser/usableCoupons'
import { myCoupons } from '@/features/coupons/routes'
import { CheckoutController } from '@/features/orders/placing/CheckoutController'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'
import { openPlacedOrder } from '@/features/orders/placing/placeOrder'
import { myOrders } from '@/features/orders/routes'
import { fetchCouponInfo, fetchPackageInfo, type PurchaseItem } from './purchaseItems'

const postRestaurantOrder = (data: object) =>
  apiPost('/v2/rest/order/createOrder', { data, showLoading: true })
const postCouponOrder = (data: object) => apiPost('/v2/coupon/order/createOrder', { data, showLoading: true })

/** Buys a voucher or a set meal. Coupons apply to set meals only. */
export class RestaurantOrderConfirmController extends CheckoutController {
  item: PurchaseItem | null = null
  count = 1
  remark = ''
  readonly coupons = new CouponPicker(CouponBizType.restaurant)

  get isVoucher() {
    return this.page.text('type') === 'coupon'
  }

  private get orderType() {
    return this.isVoucher ? OrderType.coupon : OrderType.restaurant
  }

  private get thing() {
    // `load` needs this before the item has arrived, so the id then comes from the page.
    const id = this.item?.id ?? this.page.text('id')
    return this.isVoucher ? { couponId: id } : { packageId: id }
  }

  /**
   * Decimal arithmetic keeps the product exact: 99.9 × 3 is `299.7`. Without an item the amount is
   * `0`.
   */
  get amount() {
    return Big(this.item?.price ?? 0)
      .times(this.count)
      .toFixed()
  }

  get payableAmount() {
    return this.coupons.payableOf(this.amount)
  }

  protected override async load() {
    const id = this.page.text('id')
    this.lookForUnpaid({ orderType: this.orderType, things: [this.thing] })
    this.item = await (this.isVoucher ? fetchCouponInfo(id) : fetchPackageInfo(id))
    // Lowers the count to the item's limit, where a limit of null or 0 counts as 1: a count of 5
    // with a limit of 3 becomes 3. Passing the selected coupon lets it survive a reload.
    this.setCount(Math.min(this.count, Math.max(this.item.maxCount ?? 1, 1)), this.coupons.selected)
  }

  setCount(count: number, keptCoupon?: UsableCoupon | null) {
    this.count = count
    const restaurantId = this.item?.restaurantId
    // Vouchers have a null `restaurantId` and so never reach the picker.
    if (restaurantId) void this.coupons.setProducts([restaurantId], this.amount, keptCoupon)
  }

  async submit() {
    const { isVoucher, orderType, remark: userMemo, payableAmount: amount } = this
    // While the reduction is being computed, the payable amount isn't settled yet, so nothing is
    // ordered.
    if (!this.item || this.coupons.isComputing) return
    if (!isVoucher && this.page.text('type') !== 'package') return
    const count = String(this.count)
    const content = { ...this.thing, ...(isVoucher ? { buyCount: count } : { count }), userMemo }
    const body = { ...content, ...this.coupons.orderFields }
    const order = await this.placeOrder(
      { orderType, body, content, amount },
      isVoucher ? postCouponOrder : postRestaurantOrder,
    )
    // Only an explicit false means that nothing is to be paid; a missing field leads to the
    // cashier.
    const isPay = order.isPay !== false
    const next = isVoucher ? myCoupons : myOrders
    void openPlacedOrder({ ...order, isPay }, { next, inPlaceOf: this.page })
  }
}
