import { OrderType } from '../../orderTypes'
import { OrderDetailController } from '../OrderDetailController'
import { fetchZoneOrder, ZoneOrder } from './zoneOrder'

export class ZoneOrderDetailController extends OrderDetailController<ZoneOrder> {
  readonly orderType = OrderType.zone
  order = ZoneOrder.make()
  protected readonly fetchOrder = fetchZoneOrder

  /** The page was opened with the order's id. */
  protected override get askedNumber() {
    return this.order.orderNo ?? ''
  }

  /** Who has booked needs no code. */
  protected override get codeNumbers() {
    return []
  }
}
