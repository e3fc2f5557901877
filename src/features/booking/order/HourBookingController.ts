import type { JsonMap } from '@/data/json'
import { CheckoutController } from '@/features/orders/placing/CheckoutController'
import { openPlacedOrder } from '@/features/orders/placing/placeOrder'
import { pages } from '@/framework/navigation/pageStack'
import { venuePath } from '../routes'
import { createZoneOrder, wantedHours } from './zoneOrders'

export abstract class HourBookingController extends CheckoutController {
  /**
   * Opens the cashier above the venue's page if that is open, or else above the first page.
   * The cashier asks if more than `shown` is due.
   */
  protected async book(body: JsonMap, holdingTimes: unknown[], shown = body.amount) {
    const { zoneId, currentDate, confer_flag: conferFlag = 0 } = body
    const { name, mobile, note, invoice } = body
    const { orderType, things } = wantedHours(zoneId, currentDate, holdingTimes)
    const content = {
      zoneId,
      conferFlag,
      showSessionNameList: things.map(({ hour }) => hour),
      ...(!conferFlag && { userInfo: { name, mobile, note, invoice: invoice ? 1 : 0 } }),
    }
    const order = await this.placeOrder({ orderType, body, content, amount: Number(shown) }, createZoneOrder)
    if (!this.page.isOpen) return
    const venue = pages.routes.findLast(({ path }) => path === venuePath)
    void openPlacedOrder(order, { above: venue ?? pages.routes[0], inPlaceOf: this.page })
  }
}
