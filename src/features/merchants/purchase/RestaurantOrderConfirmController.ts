import Big from 'big.js'
import { CouponPicker } from '@/features/coupons/chooser/CouponPicker'
import { CouponBizType, type UsableCoupon } from '@/features/coupons/chooser/usableCoupons'
import { myCoupons } from '@/features/coupons/routes'
import { CheckoutController } from '@/features/orders/placing/CheckoutController'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'
import { openPlacedOrder, type PlacedOrder } from '@/features/orders/placing/placeOrder'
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

  private get wanted() {
    const id = this.page.text('id')
    return this.isVoucher
      ? { orderType: OrderType.coupon, things: [{ couponId: id }] }
      : { orderType: OrderType.restaurant, things: [{ packageId: id }] }
  }

  private get onward() {
    return { next: this.isVoucher ? myCoupons : myOrders, inPlaceOf: this.page }
  }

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
    this.lookForUnpaid(this.wanted)
    this.item = await (this.isVoucher ? fetchCouponInfo(id) : fetchPackageInfo(id))
    this.setCount(Math.min(this.count, Math.max(this.item.most ?? 1, 1)), this.coupons.selected)
  }

  setCount(count: number, keptCoupon?: UsableCoupon | null) {
    this.count = count
    const restaurantId = this.item?.restaurantId
    if (restaurantId) void this.coupons.setProducts([restaurantId], this.amount, keptCoupon)
  }

  /** Waits for the coupon's reduction, so that the order costs what is on the screen. */
  async submit() {
    if (!this.item || this.coupons.isComputing) return
    if (this.isVoucher) this.goOn(await this.createVoucherOrder(this.item))
    else if (this.page.text('type') === 'package') this.goOn(await this.createPackageOrder(this.item))
  }

  private createVoucherOrder({ id }: PurchaseItem) {
    const body = { couponId: id, buyCount: String(this.count), userMemo: this.remark }
    const purchase = { orderType: OrderType.coupon, body, content: body, amount: this.payableAmount }
    return this.placeOrder(purchase, postCouponOrder)
  }

  private createPackageOrder({ id }: PurchaseItem) {
    const content = { packageId: id, count: String(this.count), userMemo: this.remark }
    const body = { ...content, ...this.coupons.orderFields }
    const purchase = { orderType: OrderType.restaurant, body, content, amount: this.payableAmount }
    return this.placeOrder(purchase, postRestaurantOrder)
  }

  /** A missing `isPay` counts as true. */
  private goOn(order: PlacedOrder) {
    void openPlacedOrder({ ...order, isPay: order.isPay !== false }, this.onward)
  }
}
