import { showToast } from '@/net/overlay'
import { createChargeOrder, fetchChargeCard } from '../chargeCard'
import { isDecimalAmountText, type ChargeAmount } from './ChargeAmount'

/** Gives the order that puts the amount onto a card, once it is paid; none while the amount is no number. */
export async function orderCharge({ text }: ChargeAmount, cardNo: string | undefined) {
  if (!isDecimalAmountText(text)) return void showToast('请输入金额')
  return createChargeOrder(text, cardNo || (await fetchChargeCard()).cardNo)
}
