import { Refusal } from '../routes.ts'

export interface Order {
  type: number
  id: string
  orderNo: string
  status: number
  createTime: string
  totalAmount: number
  /** The amount to pay, or after the payment the amount paid. */
  payAmount: number
  payTime: string | null
  payMethodName: string | null
  /** In milliseconds since 1970. */
  payBefore: number
  /** Fields that only this kind of order has, for its page and the list. */
  details: Record<string, unknown>
  onPaid?: (order: Order) => void
  /** Run when the order is called off, to undo what the order and its payment have changed. */
  returns: (() => void)[]
  /** Refunds are reviewed by the organiser instead of granted automatically. */
  isRefundReviewed?: boolean
}

const minute = 60_000
const second = 1000
/** "2026-12-31 09:30:00", in local time. */
export const timeText = (time: number) => new Date(time).toLocaleString('sv')

/** Lower numbers belong to the sample orders. */
let lastNumber = 1000

export function newOrder(given: Pick<Order, 'type' | 'totalAmount' | 'payAmount'> & Partial<Order>): Order {
  const now = Date.now()
  const kind = String(given.type).padStart(2, '0')
  const number = ++lastNumber
  return {
    id: `${kind}${number}`,
    orderNo: `${timeText(now).slice(0, 10).replaceAll('-', '')}${kind}${String(number).padStart(8, '0')}`,
    status: 1,
    createTime: timeText(now),
    payTime: null,
    payMethodName: null,
    payBefore: now + 15 * minute,
    details: {},
    returns: [],
    ...given,
  }
}

export const secondsToPay = ({ status, payBefore }: Order) =>
  status === 1 ? Math.max(0, Math.ceil((payBefore - Date.now()) / second)) : 0

/** The bill of a restaurant table. Its payment completes it, because there is nothing to collect or refund. */
const tableBill = 72

/** Marks the order as paid. Some payment methods cost less than `order.payAmount`. */
export function payOrder(order: Order, payMethodName = '微信支付', payAmount = order.payAmount) {
  closeIfLate(order)
  if (order.status !== 1) throw new Refusal(500, order.payTime ? '订单已支付' : '订单已关闭')
  const status = order.type === tableBill ? 11 : 2
  Object.assign(order, { status, payTime: timeText(Date.now()), payAmount, payMethodName })
  order.onPaid?.(order)
}

/** 0: cancelled, 7: refunded, 8: not paid in time. */
export function callOff(order: Order, status: 0 | 7 | 8) {
  order.status = status
  order.returns.splice(0).forEach((giveBack) => giveBack())
}

export const isCalledOff = ({ status }: Order) => [0, 7, 8].includes(status)

export function closeIfLate(order: Order) {
  if (order.status === 1 && Date.now() >= order.payBefore) callOff(order, 8)
}

export function askForRefund(order: Order) {
  order.status = 6
  if (order.isRefundReviewed) return
  setTimeout(() => order.status === 6 && callOff(order, 7), 30 * second).unref()
}
