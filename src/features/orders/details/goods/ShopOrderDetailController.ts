import type { WriteOffCode } from '@/shared/codes/writeOffCode'
import { OrderType } from '../../orderTypes'
import { OrderDetailController } from '../OrderDetailController'
import { ShopOrder, fetchShopOrder } from './shopOrder'

export class ShopOrderDetailController extends OrderDetailController<ShopOrder> {
  readonly orderType = OrderType.goods
  order = ShopOrder.make()
  protected readonly fetchOrder = fetchShopOrder

  override get reviewedMerchantId() {
    return this.order.shopProductOrderList[0]?.shopId ?? null
  }

  protected override get needsCodes() {
    return super.needsCodes && !!this.order.waybillVO
  }

  protected override isUsable({ status }: WriteOffCode) {
    return status === 1
  }
}
