import { OrderType } from '../../orderTypes'
import { OrderDetailController } from '../OrderDetailController'
import { fetchZoneOrder, ZoneOrder } from './zoneOrder'

export class ZoneOrderDetailController extends OrderDetailController<ZoneOrder> {
  readonly orderType = OrderType.zone
  order = ZoneOrder.make()
  protected readonly fetchOrder = fetchZoneOrder

  /** The page's parameter is the order's id. */
  protected override get orderNoForRequests() {
    return this.order.orderNo ?? ''
  }

  protected override get codeNumbers() {
    return []
  }
}
