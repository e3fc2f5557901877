import Big from 'big.js'
import { CouponPicker } from '@/features/coupons/chooser/CouponPicker'
import { CouponBizType } from '@/features/coupons/chooser/usableCoupons'
import { myCoupons } from '@/features/coupons/routes'
import { RouteAwareController } from '@/framework/controllers/BaseController'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'
import { openPlacedOrder, placeOrder, type PlacedOrder } from '@/features/orders/placing/placeOrder'
import { myOrders } from '@/features/orders/routes'
import { fetchCouponInfo, fetchPackageInfo, type PurchaseItem } from './purchaseItems'

const postRestaurantOrder = (data: object) =>
  apiPost('/v2/rest/order/createOrder', { data, showLoading: true })
const postCouponOrder = (data: object) => apiPost('/v2/coupon/order/createOrder', { data, showLoading: true })

/** Buys a voucher, or a set meal of a restaurant, for which a coupon can be used. */
export class RestaurantOrderConfirmController extends RouteAwareController {
  item: PurchaseItem | null = null
  count = 1
  remark = ''
  readonly coupons = new CouponPicker(CouponBizType.restaurant)

  get isVoucher() {
    return this.page.text('type') === 'coupon'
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
    this.item = await (this.isVoucher ? fetchCouponInfo(id) : fetchPackageInfo(id))
    this.setCount(Math.min(this.count, Math.max(this.item.most ?? 1, 1)))
  }

  setCount(count: number) {
    this.count = count
    const restaurantId = this.item?.restaurantId
    if (restaurantId) void this.coupons.setProducts([restaurantId], this.amount)
  }

  /** Only what is on the screen can be ordered, so not while the price is still being worked out. */
  async submit() {
    if (!this.item || this.coupons.isComputing) return
    if (this.isVoucher) this.goOn(await this.createVoucherOrder(this.item), myCoupons)
    else if (this.page.text('type') === 'package')
      this.goOn(await this.createPackageOrder(this.item), myOrders)
  }

  private createVoucherOrder({ id }: PurchaseItem) {
    const bought = { couponId: id, buyCount: String(this.count) }
    const body = { ...bought, userMemo: this.remark }
    return placeOrder(
      { orderType: OrderType.coupon, body, bought, amount: this.payableAmount },
      postCouponOrder,
    )
  }

  private createPackageOrder({ id }: PurchaseItem) {
    const bought = { packageId: id, count: String(this.count) }
    const body = { ...bought, userMemo: this.remark, ...this.coupons.orderFields }
    const amount = this.payableAmount
    return placeOrder({ orderType: OrderType.restaurant, body, bought, amount }, postRestaurantOrder)
  }

  /** The cashier lies above this page, unless the server says that there is nothing to pay. */
  private goOn(order: PlacedOrder, next: typeof myOrders) {
    const isPay = order.isPay !== false
    const placing = isPay ? { above: this.page } : { inPlaceOf: this.page }
    void openPlacedOrder({ ...order, isPay }, { next, ...placing })
  }
}
