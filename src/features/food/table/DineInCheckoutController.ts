import { BaseController } from '@/framework/controllers/BaseController'
import { pages } from '@/framework/navigation/pageStack'
import { reportError } from '@/framework/reportError'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { showToast } from '@/framework/overlays/toasts'
import type { Cart } from '../cart/Cart'
import { fetchFoodCart } from '../cart/cartRequests'
import { cartOf } from '../cart/carts'
import { FoodCart } from '../foodRecords'
import { openTableFinish } from '../routes'
import { fetchTakeoutShop, TakeoutShop } from '../takeoutShop'
import { placeOfTable } from './placeOfTable'
import { reportSubmission, whileOrdering } from './submission'
import { appendDishesToTableOrder, DineInOrder, fetchTableOrder } from './tableOrders'

export class DineInCheckoutController extends BaseController {
  cart!: Cart
  shop = TakeoutShop.make()
  /** The table's earlier dishes. */
  order = DineInOrder.make()

  override onInit() {
    this.cart = cartOf(placeOfTable(this.page))
  }

  protected override async load() {
    const { place } = this.cart
    this.loadOrder().catch(reportError)
    const [shop] = await Promise.all([fetchTakeoutShop(place), this.cart.read()])
    this.shop = shop
  }

  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }

  private async loadOrder() {
    this.order = await fetchTableOrder(this.cart.place)
  }

  /** Reads the cart first, because another phone or a request without a response may have submitted it. */
  submitDishes() {
    const { cart, page } = this
    const { place } = cart
    return whileOrdering(async () => {
      await cart.finishChanges()
      await cart.read()
      if (!cart.total) return this.explainEmptyCart()
      const { lines } = cart
      await sendUnlessThere<unknown>(['table order', place, lines], {
        send: () => appendDishesToTableOrder(place, lines),
        // The server moves the dishes from the cart to the order.
        find: async () =>
          !(await fetchFoodCart(place, true)).foodItems.length && (await this.hasNewDishes(true)),
      })
      cart.update(FoodCart.make())
      if (page.isOpen) void openTableFinish(place.shopId, { above: pages.routes[0], inPlaceOf: page })
    })
  }

  private async explainEmptyCart() {
    if (await this.hasNewDishes()) reportSubmission(this.cart.place.shopId)
    else showToast('请选择商品')
  }

  /** Whether this phone or another has submitted dishes since the page was loaded. */
  private async hasNewDishes(quiet = false) {
    const { items, totalPrice } = await fetchTableOrder(this.cart.place, quiet)
    return items.length > 0 && totalPrice !== this.order.totalPrice
  }
}
