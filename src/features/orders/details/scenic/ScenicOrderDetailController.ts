import { OrderType } from '../../orderTypes'
import { OrderDetailController } from '../OrderDetailController'
import { TicketParentOrder, fetchTicketParentOrder } from './ticketParentOrder'

export class ScenicOrderDetailController extends OrderDetailController<TicketParentOrder> {
  readonly orderType = OrderType.scenic
  order = TicketParentOrder.make()
  protected readonly fetchOrder = fetchTicketParentOrder

  override get orderNo() {
    return this.order.pOrderNo
  }

  protected override get codeNumbers() {
    return this.order.orders.flatMap(({ orderNo }) => orderNo || [])
  }

  protected override async fetchSecondsLeft() {
    return this.order.remainingTime ?? 0
  }
}
