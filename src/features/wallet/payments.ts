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

export const PayInfo = record({
  orderNo: id,
  /** After discounts. */
  payAmount: amount,
  totalAmount: amount,
  payStatus: whole,
  /** In seconds. */
  remainingTime: whole,
})
export type PayInfo = RecordOf<typeof PayInfo>

export const PayCard = record({
  balance: lenient(text),
  cardName: lenient(text),
  cardNo: lenient(text),
  disabled: lenient(truth),
  checked: lenient(truth),
  walletId: lenient(text),
})
export type PayCard = RecordOf<typeof PayCard>

const PayDiscount = record({ discountName: lenient(text), discountValue: lenient(text) })

export const PayMethod = record({
  cardVOList: readableItems(PayCard),
  methodName: lenient(text),
  icon: lenient(text),
  payMethod: lenient(whole),
  discountVOList: readableItems(PayDiscount),
})
export type PayMethod = RecordOf<typeof PayMethod>

const PayAmounts = record({ payAmount: amount, totalAmount: amount })

/** `payInfo` is the data for the payment app. With `payStatus` 1 the order is already paid. */
export const Payment = record({ payInfo: any, payStatus: lenient(whole) })

export const fetchPayState = (orderNo: string, { showLoading = false } = {}) =>
  apiPost('/v2/pay/payState', { data: { orderNo }, showLoading, read: PayInfo })

export const isPaid = ({ payStatus }: Pick<PayInfo, 'payStatus'>) => payStatus === 1
export const canBePaid = (state: PayInfo) => !isPaid(state) && (state.remainingTime ?? 0) > 0

/** Returns an empty state if the server refuses, because it may have removed an expired order. */
export const findPayState = (orderNo: string, options?: { showLoading: boolean }) =>
  fetchPayState(orderNo, options).catch((error) => {
    if (error instanceof ApiRefusal) return PayInfo.make()
    throw error
  })

/** Returns null if the order is paid, expired or unknown to the server. */
export async function fetchAmountDue(orderNo: string) {
  const state = await findPayState(orderNo)
  return canBePaid(state) ? (state.payAmount ?? 0) : null
}

export const fetchPayMethods = (orderNo: string) =>
  apiPost('/v2/pay/getPayMethod', { data: { orderNo }, read: readableItems(PayMethod).read })

export const computePayAmount = (orderNo: string, payType: number, walletId: string | null) =>
  apiPost('/v2/pay/compute', { data: { orderNo, payType, walletId }, showLoading: true, read: PayAmounts })

/** Shows no error if the response is lost. The caller must. */
export const requestPayment = (orderNo: string, payType: number, card?: PayCard | null) =>
  apiPost('/v2/pay/payment', {
    data: { orderNo, payType, walletId: card?.walletId ?? null, cardNo: card?.cardNo ?? null },
    showLoading: true,
    silentWithoutResponse: true,
    read: (json) => asT(Payment, json) ?? Payment.make(),
  })
