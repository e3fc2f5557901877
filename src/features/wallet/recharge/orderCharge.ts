import { getStoredUserId } from '@/data/storedKeys'
import { dayMemory } from '@/net/dayMemory'
import { showToast } from '@/framework/overlays/toasts'
import { serverNow } from '@/net/serverClock'
import { fingerprint } from '@/net/unanswered'
import { createChargeOrder, fetchChargeCard } from '../chargeCard'
import { fetchAmountDue } from '../payments'
import { isDecimalAmountText } from './ChargeAmount'

/** The last order, also when the app has been closed meanwhile. What it is for doesn't stand on the phone. */
const memory = dayMemory<{ charge: string; orderNo: string; since: number }>('openCharge')

/**
 * Gives the order that puts the amount onto a card once it is paid; none while the amount is no number. Whoever tries
 * again, not knowing how the last payment has ended, gets the same order, which takes no money twice.
 */
export async function orderCharge(amount: string, cardNo?: string) {
  if (!isDecimalAmountText(amount)) return void showToast('请输入金额')
  const card = cardNo || (await fetchChargeCard()).cardNo
  const charge = await fingerprint([getStoredUserId(), card, Number(amount)])
  const [last] = memory.read()
  if (last?.charge === charge && (await fetchAmountDue(last.orderNo)) !== null) return last.orderNo
  const orderNo = await createChargeOrder(amount, card)
  memory.write([{ charge, orderNo, since: serverNow() }])
  return orderNo
}
