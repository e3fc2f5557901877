import { getStoredUserId } from '@/data/storedKeys'
import { showToast } from '@/framework/overlays/toasts'
import { createChargeOrder, fetchChargeCard } from '../chargeCard'
import { fetchAmountDue } from '../payments'
import { isDecimalAmountText } from './ChargeAmount'

/** Keyed by user, card and amount. */
const orders = new Map<string, string>()

/** Reuses the last order while it is unpaid, so that a delayed payment can't charge the user twice. */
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
