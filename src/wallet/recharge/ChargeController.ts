import { BaseController } from '@/framework/controllers/BaseController'
import { showToast } from '@/net/overlay'
import { createChargeOrder, fetchChargeCard } from '../chargeCard'
import { ChargeAmount, isDecimalAmountText } from './ChargeAmount'
import { openCashierForCard } from '../routes'

/** Recharges the user's own charge card. */
export class ChargeController extends BaseController {
  readonly amount = new ChargeAmount()

  async recharge() {
    const { text } = this.amount
    if (!isDecimalAmountText(text)) return showToast('请输入金额')
    const cardNo = this.page.text('cardNo') || (await fetchChargeCard()).cardNo
    const orderNo = await createChargeOrder(text, cardNo)
    if (this.page.isOpen) void openCashierForCard(orderNo)
  }
}
