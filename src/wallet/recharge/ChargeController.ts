import { BaseController } from '@/framework/controllers/BaseController'
import { pages } from '@/framework/navigation/pageStack'
import { showToast } from '@/net/overlay'
import { createChargeOrder, fetchChargeCard } from '../chargeCard'
import { ChargeAmount, isDecimalAmountText } from './ChargeAmount'

/** Recharges the user's own charge card. */
export class ChargeController extends BaseController {
  readonly amount = new ChargeAmount()

  async recharge() {
    const { text } = this.amount
    if (!isDecimalAmountText(text)) return showToast('请输入金额')
    const cardNo = this.page.text('cardNo') || (await fetchChargeCard()).cardNo
    const orderNo = await createChargeOrder(text, cardNo)
    if (this.page.isOpen) void pages.open('/paymentPage', { parameters: { orderNo, nextRoute: '/wallet' } })
  }
}
