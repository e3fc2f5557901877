import { ApiRefusal } from '@/net/apiErrors'
import { showToast } from '@/net/overlay'
import { createChargeOrder, fetchChargeCard } from '../chargeCard'
import { fetchPayState } from '../payments'
import { isDecimalAmountText } from './ChargeAmount'

let last: { amount: string; cardNo: string; orderNo: string } | null = null

/**
 * Gives the order that puts the amount onto a card once it is paid; none while the amount is no number. Whoever tries
 * again, not knowing how the last payment has ended, gets the same order, which takes no money twice.
 */
export async function orderCharge(amount: string, cardNo?: string) {
  if (!isDecimalAmountText(amount)) return void showToast('请输入金额')
  const card = cardNo || (await fetchChargeCard()).cardNo
  const isSame = last?.amount === amount && last.cardNo === card
  if (!isSame || !(await isStillDue(last!.orderNo)))
    last = { amount, cardNo: card, orderNo: await createChargeOrder(amount, card) }
  return last!.orderNo
}

async function isStillDue(orderNo: string) {
  try {
    const { payStatus, remainingTime } = await fetchPayState(orderNo)
    return payStatus !== 1 && (remainingTime ?? 0) > 0
  } catch (error) {
    // An order that the server no longer knows takes no money either.
    if (error instanceof ApiRefusal) return false
    throw error
  }
}
