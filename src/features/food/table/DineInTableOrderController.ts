import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { myOrders } from '@/features/orders/routes'
import { openCashierAndReturn } from '@/features/wallet/routes'
import type { FoodPlace } from '../foodPlace'
import { openTableMenu } from '../routes'
import { fetchTakeoutShop, TakeoutShop } from '../takeoutShop'
import { placeOfTable } from './placeOfTable'
import { createTableBill, DineInOrder, fetchTableOrder, reopenTableOrder } from './tableOrders'

/** What a table has ordered: more can be chosen, and one of its people pays. */
export class DineInTableOrderController extends BaseController {
  shop = TakeoutShop.make()
  order = DineInOrder.make()
  private place!: FoodPlace

  override onInit() {
    this.place = placeOfTable(this.page)
  }

  protected override async load() {
    const [shop, order] = await Promise.all([fetchTakeoutShop(this.place), fetchTableOrder(this.place)])
    this.shop = shop
    this.order = order
  }

  protected override watches(): Marker[] {
    return ['paidPages']
  }

  async pay() {
    const orderNo = await createTableBill(this.place)
    if (!this.page.isOpen) return
    if (orderNo) void openCashierAndReturn(orderNo, myOrders)
    else void myOrders.open()
  }

  async addDishes() {
    await reopenTableOrder(this.place)
    void openTableMenu(this.place.shopId, { inPlaceOf: this.page })
  }
}
