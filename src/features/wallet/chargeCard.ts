/*
 * Reads the user's stored-value card, its payment code, its log and its benefits, and creates
 * orders for recharging it. Each function makes one request and passes the response through a
 * record, so callers get checked fields instead of raw JSON. `cardNo` from the card is what the
 * payment code and the recharge order need.
 */
import { apiGet, apiPost } from '@/net/apiClient'
import { pagedData, type PageQuery } from '@/data/paging'
import { amount, asT, id, lenient, record, required, text, truth, whole, type RecordOf } from '@/data/records'
import { WalletRecord } from './walletRecords'

/** The user's stored-value card. */
export const ChargeCard = record({
  cardNo: required(id),
  walletId: required(id),
  cardBalance: lenient(amount),
  walletVO: lenient(record({ amount: lenient(amount) })),
})
export type ChargeCard = RecordOf<typeof ChargeCard>

export const fetchChargeCard = () => apiGet('/v1/card/getChargeCard', { read: ChargeCard })

/**
 * The code is required, so a response without one is an error and not an empty code.
 */
const CardPayCode = record({ code: required(text) })

export const fetchCardPayCode = (cardNo: string) =>
  apiGet('/v2/qrCode/card', { params: { cardNo }, read: (json) => CardPayCode.fromJson(json).code })

/**
 * The whole query is posted as the body, and the response is read as a page of wallet records.
 */
export const fetchCardLogs = (query: PageQuery) =>
  apiPost('/v1/card/logs', { data: query, read: pagedData(WalletRecord) })

const ChargeOrder = record({ orderNo: required(id) })

/**
 * Takes the amount as text and sends it unchanged, so no floating-point rounding can creep in. It
 * only creates the order and returns its number, with which the order can then be paid.
 */
export const createChargeOrder = (chargeAmount: string, cardNo: string) =>
  apiPost('/v1/card/createChargeOrder', {
    data: { chargeAmount, cardNo },
    read: (json) => ChargeOrder.fromJson(json).orderNo,
  })

/** Benefits of the community's membership card. The first recharge activates it. */
export const ChargeCardRights = record({
  auths: lenient(text),
  bigPic: lenient(text),
  cardType: lenient(whole),
  contactPhone: lenient(text),
  discount: lenient(amount),
  firstChargeAmt: lenient(amount),
  id: lenient(id),
  /** As HTML. */
  intro: lenient(text),
  needTips: lenient(whole),
  note: lenient(text),
  price: lenient(amount),
  shopId: lenient(id),
  smallPic: lenient(text),
  state: lenient(whole),
  templateName: lenient(text),
  templateTypeId: lenient(id),
  tips: lenient(text),
  typeName: lenient(text),
  validUseCount: lenient(whole),
  validYears: lenient(whole),
})
export type ChargeCardRights = RecordOf<typeof ChargeCardRights>

export const fetchChargeCardRights = () => apiGet('/v1/card/chargeCardRights', { read: ChargeCardRights })

/** Whether the user's membership card is active. */
export const fetchIsCharged = () =>
  apiGet('/v1/card/isCharged', { read: (json) => asT(truth, json) ?? false })
