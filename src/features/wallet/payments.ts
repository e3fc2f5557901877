import { apiPost } from '@/net/apiClient'
import { ApiRefusal } from '@/net/apiErrors'
import {
  amount,
  any,
  asT,
  id,
  lenient,
  readableItems,
  record,
  text,
  truth,
  whole,
  type RecordOf,
} from '@/data/records'

/** Whether an order is paid, and how much and how long it still can be. */
export const PayInfo = record({
  orderNo: id,
  /** After discounts. */
  payAmount: amount,
  totalAmount: amount,
  /** 1: paid. */
  payStatus: whole,
  /** In seconds. */
  remainingTime: whole,
})
export type PayInfo = RecordOf<typeof PayInfo>

/** A stored-value card that an order can be paid with. */
export const PayCard = record({
  balance: lenient(text),
  cardName: lenient(text),
  cardNo: lenient(text),
  disabled: lenient(truth),
  checked: lenient(truth),
  walletId: lenient(text),
})
export type PayCard = RecordOf<typeof PayCard>

/** A tag beside a method, as in "会员卡 95折". */
const PayDiscount = record({ discountName: lenient(text), discountValue: lenient(text) })

/** A way to pay an order. Its code tells the cashier what to do. */
export const PayMethod = record({
  cardVOList: readableItems(PayCard),
  methodName: lenient(text),
  icon: lenient(text),
  payMethod: lenient(whole),
  discountVOList: readableItems(PayDiscount),
})
export type PayMethod = RecordOf<typeof PayMethod>

const PayAmounts = record({ payAmount: amount, totalAmount: amount })

/** What the chosen method goes on with, and whether the order is paid by that alone. */
export const Payment = record({ payInfo: any, payStatus: lenient(whole) })

export const fetchPayState = (orderNo: string, { showLoading = false } = {}) =>
  apiPost('/v2/pay/payState', { data: { orderNo }, showLoading, read: PayInfo })

export const isPaid = ({ payStatus }: Pick<PayInfo, 'payStatus'>) => payStatus === 1
export const canBePaid = (state: PayInfo) => !isPaid(state) && (state.remainingTime ?? 0) > 0

/** What an order still takes; null once it is paid, too late, or unknown to the server. */
export async function fetchAmountDue(orderNo: string) {
  try {
    const state = await fetchPayState(orderNo)
    return canBePaid(state) ? (state.payAmount ?? 0) : null
  } catch (error) {
    if (error instanceof ApiRefusal) return null
    throw error
  }
}

export const fetchPayMethods = (orderNo: string) =>
  apiPost('/v2/pay/getPayMethod', { data: { orderNo }, read: readableItems(PayMethod).read })

/** What an order costs with a method, and with a card where one is chosen. */
export const computePayAmount = (orderNo: string, payType: number, walletId: string | null) =>
  apiPost('/v2/pay/compute', { data: { orderNo, payType, walletId }, showLoading: true, read: PayAmounts })

/** Leaves it to the caller to report a missing response. */
export const requestPayment = (orderNo: string, payType: number, card?: PayCard | null) =>
  apiPost('/v2/pay/payment', {
    data: { orderNo, payType, walletId: card?.walletId ?? null, cardNo: card?.cardNo ?? null },
    showLoading: true,
    silentWithoutResponse: true,
    read: (json) => asT(Payment, json) ?? Payment.make(),
  })
