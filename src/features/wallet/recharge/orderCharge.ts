import { getStoredUserId } from '@/data/storedKeys'
import { showToast } from '@/framework/overlays/toasts'
import { createChargeOrder, fetchChargeCard } from '../chargeCard'
import { fetchAmountDue } from '../payments'
import { isDecimalAmountText } from './ChargeAmount'

/** The last order for each user, card and amount. */
const orders = new Map<string, string>()

/**
 * Gives the order that puts the amount onto a card once it is paid; none while the amount is no number. The same again
 * gives the same order while it can be paid: the last payment may still arrive, and an order takes money only once.
 */
export async function orderCharge(amount: string, cardNo?: string) {
  if (!isDecimalAmountText(amount)) return void showToast('请输入金额')
  const card = cardNo || (await fetchChargeCard()).cardNo
  const charge = JSON.stringify([getStoredUserId(), card, Number(amount)])
  const last = orders.get(charge)
  if (last && (await fetchAmountDue(last)) !== null) return last
  const orderNo = await createChargeOrder(amount, card)
  orders.set(charge, orderNo)
  return orderNo
}
