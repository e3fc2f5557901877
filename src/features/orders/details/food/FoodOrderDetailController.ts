import type { WriteOffCode } from '@/shared/codes/writeOffCode'
import { OrderType } from '../../orderTypes'
import { OrderDetailController } from '../OrderDetailController'
import { FoodOrder, fetchFoodOrder } from './foodOrder'

/** For dine-in orders as well. */
export class FoodOrderDetailController extends OrderDetailController<FoodOrder> {
  readonly orderType = OrderType.takeout
  order = FoodOrder.make()
  protected readonly fetchOrder = fetchFoodOrder

  override get reviewedMerchantId() {
    return this.order.incomeDeptId
  }

  protected override get needsCodes() {
    return super.needsCodes && !this.order.deliveryAddr
  }

  protected override isUsable({ status }: WriteOffCode) {
    return status === 1
  }
}
