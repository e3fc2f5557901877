import { OrderType } from '../../orderTypes'
import { OrderDetailController } from '../OrderDetailController'
import { ActivityOrder, fetchActivityOrder } from './activityOrder'

const voluntaryWork = 2

export class ActivityOrderDetailController extends OrderDetailController<ActivityOrder> {
  readonly orderType = OrderType.activity
  order = ActivityOrder.make()
  protected readonly fetchOrder = fetchActivityOrder

  override get isVoluntary() {
    return this.order.businessType === voluntaryWork
  }

  override get mayRefund() {
    return this.order.enabledRefund === 1
  }
}
