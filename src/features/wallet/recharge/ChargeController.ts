import { BaseController } from '@/framework/controllers/BaseController'
import { ChargeAmount } from './ChargeAmount'
import { orderCharge } from './orderCharge'
import { openCashierForCard } from '../routes'

export class ChargeController extends BaseController {
  readonly amount = new ChargeAmount()

  async recharge() {
    const orderNo = await orderCharge(this.amount.text, this.page.text('cardNo'))
    if (orderNo && this.page.isOpen) void openCashierForCard(orderNo)
  }
}
