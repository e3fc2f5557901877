import { BaseController } from '@/framework/controllers/BaseController'
import { showToast } from '@/framework/overlays/toasts'
import { myOrders } from '@/features/orders/routes'
import { openCashierAndReturn } from '@/features/wallet/routes'
import type { Cart } from '../cart/Cart'
import { cartOf } from '../cart/carts'
import { openTableMenu } from '../routes'
import { fetchTakeoutShop, TakeoutShop } from '../takeoutShop'
import { placeOfTable } from './placeOfTable'
import { createTableBill, DineInOrder, fetchTableOrder, reopenTableOrder } from './tableOrders'

/** Polling interval for the orders and payments of others at the table. */
const interval = 10_000

/** The order of a table, to which dishes can be added until somebody pays. */
export class DineInTableOrderController extends BaseController {
  shop = TakeoutShop.make()
  order = DineInOrder.make()
  /** May contain dishes that were added after the order was submitted. */
  cart!: Cart
  private clock?: ReturnType<typeof setInterval>

  override onInit() {
    this.cart = cartOf(placeOfTable(this.page))
  }

  protected override async load() {
    const { cart } = this
    void cart.read(true).catch(() => {})
    const [shop, order] = await Promise.all([fetchTakeoutShop(cart.place), fetchTableOrder(cart.place)])
    this.shop = shop
    this.order = order
  }

  override onReady() {
    super.onReady()
    this.clock = setInterval(() => void this.followOthers().catch(() => {}), interval)
  }

  private async followOthers() {
    if (!this.page.isOnTop || document.hidden) return
    void this.cart.read(true).catch(() => {})
    this.order = await this.askNewest('order', () => fetchTableOrder(this.cart.place, true))
  }

  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }

  override onClose() {
    clearInterval(this.clock)
  }

  /** Reloads the order first, so that the user pays no other amount than the page has shown. */
  async pay() {
    const { place } = this.cart
    const shown = this.order
    this.begin('order')
    this.order = await fetchTableOrder(place)
    if (!this.page.isOpen) return
    if (!this.order.items.length) return showToast('本桌没有待结账的菜品')
    if (Number(this.order.totalPrice) !== Number(shown.totalPrice))
      return showToast('本桌的菜品有变化，请核对后再结账')
    const orderNo = await createTableBill(place, this.order.totalPrice)
    if (!this.page.isOpen) return
    if (orderNo) void openCashierAndReturn(orderNo, myOrders)
    else void myOrders.open()
  }

  async addDishes() {
    const { place } = this.cart
    await reopenTableOrder(place)
    void openTableMenu(place.shopId, { inPlaceOf: this.page })
  }
}
