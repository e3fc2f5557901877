import type { JsonMap } from '@/data/json'
import { CheckoutController } from '@/features/orders/placing/CheckoutController'
import { openPlacedOrder } from '@/features/orders/placing/placeOrder'
import { pages } from '@/framework/navigation/pageStack'
import { venuePath } from '../routes'
import { createZoneOrder, wantedHours } from './zoneOrders'

/** The last page of a booking, of free hours or of another user's. */
export abstract class HourBookingController extends CheckoutController {
  /**
   * Places the order and opens the cashier above the venue's page, or else above the first page. `hours` are the
   * `holdingTime` texts of the sessions.
   */
  protected async book(body: JsonMap, hours: unknown[]) {
    const { zoneId, currentDate, amount, confer_flag: conferFlag = 0 } = body
    const { name, mobile, note, invoice } = body
    const { orderType, things } = wantedHours(zoneId, currentDate, hours)
    const content = {
      zoneId,
      conferFlag,
      showSessionNameList: things.map(({ hour }) => hour),
      ...(!conferFlag && { userInfo: { name, mobile, note, invoice: invoice ? 1 : 0 } }),
    }
    const order = await this.placeOrder({ orderType, body, content, amount: Number(amount) }, createZoneOrder)
    if (!this.page.isOpen) return
    const venue = pages.routes.findLast(({ path }) => path === venuePath)
    void openPlacedOrder(order, { above: venue ?? pages.routes[0] })
  }
}
