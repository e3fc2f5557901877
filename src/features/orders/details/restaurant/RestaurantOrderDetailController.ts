import { OrderType } from '../../orderTypes'
import { OrderDetailController } from '../OrderDetailController'
import { RestaurantPackageOrder, fetchRestaurantPackageOrder } from './restaurantPackageOrder'

export class RestaurantOrderDetailController extends OrderDetailController<RestaurantPackageOrder> {
  readonly orderType = OrderType.restaurant
  order = RestaurantPackageOrder.make()
  protected readonly fetchOrder = fetchRestaurantPackageOrder
}
