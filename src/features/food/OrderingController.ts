import { BaseController } from '@/framework/controllers/BaseController'
import { showToast } from '@/framework/overlays/toasts'
import type { Cart } from './cart/Cart'
import { cartOf } from './cart/carts'
import type { FoodPlace } from './foodPlace'
import type { FoodItem } from './foodRecords'
import { openCheckout } from './routes'

export abstract class OrderingController extends BaseController {
  cart!: Cart

  protected abstract findPlace(): FoodPlace

  override onInit() {
    this.cart = cartOf(this.findPlace())
  }

  step(line: FoodItem, by: number) {
    this.cart.step(line, by)
  }

  clearCart() {
    return this.cart.clear()
  }

  async openCheckout() {
    if (!(await this.cart.isReadyToOrder())) return showToast('请选择商品')
    if (this.page.isOnTop) await openCheckout(this.cart.place)
  }
}
