import { lenientAuthorship } from '@/data/authorship'
import { apiGet, apiPost } from '@/net/apiClient'
import {
  id,
  lenient,
  readableItems,
  record,
  required,
  text,
  truth,
  whole,
  type RecordOf,
} from '@/data/records'

export const BankCard = record({
  ...lenientAuthorship,
  acctType: lenient(whole),
  bankCode: lenient(text),
  bankName: lenient(text),
  bizUserId: lenient(id),
  cardCheck: lenient(whole),
  cardNo: lenient(text),
  cardType: lenient(whole),
  id: lenient(id),
  identityNo: lenient(text),
  identityType: lenient(whole),
  /** 1: the default card. */
  isDef: lenient(whole),
  isDelete: lenient(whole),
  name: lenient(text),
  phone: lenient(text),
  tranceNum: lenient(whole),
})
export type BankCard = RecordOf<typeof BankCard>

export const fetchBankCards = () => apiGet('/v1/allinpay/card/list', { read: readableItems(BankCard).read })

export const setDefaultBankCard = ({ id }: BankCard) =>
  apiGet('/v1/allinpay/card/setDef', { params: { id: id ?? '' } })

export const applyBindBankCard = (card: {
  name: string
  cardNo: string
  phone: string
  identityNo: string
}) => apiPost('/v1/allinpay/applyBindBankCard', { data: { ...card, identityType: 1 }, showLoading: true })

export const fetchSignContractState = () =>
  apiGet('/v1/allinpay/signContractState', { showLoading: true, read: required(truth).read })

export const fetchSignAcctProtocolUrl = () =>
  apiPost('/v1/allinpay/signAcctProtocol', {
    data: { jumpPageType: 1 },
    showLoading: true,
    read: required(text).read,
  })

export const transferToBankCard = (amount: number, bankCardNo: string) =>
  apiPost('/v2/wallet/transfer', { data: { amount, bankCardNo }, showLoading: true })
