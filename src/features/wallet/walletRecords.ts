import { amount, id, lenient, record, text, whole, type RecordOf } from '@/data/records'

export const WalletRecord = record({
  amount: lenient(amount),
  /** "BALANCEWITHDRAWAL" for a withdrawal. */
  bizId: lenient(text),
  feeAmount: lenient(amount),
  id: lenient(id),
  createTime: lenient(text),
  /** After the fee. */
  realAmount: lenient(amount),
  remark: lenient(text),
  sourceIds: lenient(text),
  status: lenient(whole),
  title: lenient(text),
  /** 1: received; 2: refunded. */
  type: lenient(whole),
  /** With a sign. */
  changeAmount: lenient(text),
  walletAmount: lenient(amount),
  walletId: lenient(id),
  walletType: lenient(whole),
})
export type WalletRecord = RecordOf<typeof WalletRecord>
