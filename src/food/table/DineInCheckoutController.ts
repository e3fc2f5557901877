import { BaseController } from '@/framework/controllers/BaseController'
import { pages } from '@/framework/navigation/pageStack'
import { reportError } from '@/framework/reportError'
import { Delivery } from '@/net/Delivery'
import { showToast } from '@/net/overlay'
import type { Cart } from '../cart/Cart'
import { cartOf } from '../cart/carts'
import { openTableFinish } from '../routes'
import { fetchTakeoutShop, TakeoutShop } from '../takeoutShop'
import { placeOfTable } from './placeOfTable'
import { reportSubmission, whileOrdering } from './submission'
import { appendDishesToTableOrder, DineInOrder, fetchTableOrder } from './tableOrders'

/** Sends what a table has chosen to the kitchen. */
export class DineInCheckoutController extends BaseController {
  cart!: Cart
  shop = TakeoutShop.make()
  /** What the table has ordered before. */
  order = DineInOrder.make()
  private readonly delivery = new Delivery()

  override onInit() {
    this.cart = cartOf(placeOfTable(this.page))
  }

  protected override async load() {
    const { place } = this.cart
    this.loadOrder().catch(reportError)
    const [shop] = await Promise.all([fetchTakeoutShop(place), this.cart.read()])
    this.shop = shop
  }

  private async loadOrder() {
    this.order = await fetchTableOrder(this.cart.place)
  }

  submitDishes() {
    const { cart, delivery, page } = this
    return whileOrdering(async () => {
      if (delivery.isInDoubt) {
        // What has left the cart is being cooked.
        await cart.read()
        if (!cart.total) return reportSubmission(cart.place.shopId)
      }
      if (!(await cart.isReadyToOrder())) return showToast('请选择商品')
      await delivery.follow(appendDishesToTableOrder(cart.place, cart.lines))
      if (page.isOpen) void openTableFinish(cart.place.shopId, { above: pages.routes[0] })
    })
  }
}
