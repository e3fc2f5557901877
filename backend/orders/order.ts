import { Refusal } from '../routes.ts'

/** An order of any kind. */
export interface Order {
  type: number
  id: string
  orderNo: string
  status: number
  createTime: string
  totalAmount: number
  /** What is to be paid; once that has happened, what was taken. */
  payAmount: number
  payTime: string | null
  payMethodName: string | null
  /** When an order that awaits payment runs out. */
  payBefore: number
  /** What only its own kind knows, for its page and the list. */
  details: Record<string, unknown>
  /** What the payment brings. */
  onPaid?: (order: Order) => void
  /** Each gives back something that the order has taken, or its payment brought, once it is called off. */
  returns: (() => void)[]
  /** Somebody else decides about a refund. */
  isRefundReviewed?: boolean
}

const minute = 60_000
const second = 1000
/** "2026-12-31 09:30:00", in local time. */
export const timeText = (time: number) => new Date(time).toLocaleString('sv')

/** The sample orders have the lower numbers. */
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

/** The type of order that is done once it is paid: the meal was eaten, so there is nothing to fetch or refund. */
const tableBill = 72

/** Takes the payment of an order that awaits it: all that it costs, unless the way of paying makes it cheaper. */
export function payOrder(order: Order, payMethodName = '微信支付', payAmount = order.payAmount) {
  closeIfLate(order)
  if (order.status !== 1) throw new Refusal(500, order.payTime ? '订单已支付' : '订单已关闭')
  const status = order.type === tableBill ? 11 : 2
  Object.assign(order, { status, payTime: timeText(Date.now()), payAmount, payMethodName })
  order.onPaid?.(order)
}

/** Ends an order as cancelled (0), refunded (7) or unpaid in time (8), and gives back what it had taken. */
export function callOff(order: Order, status: 0 | 7 | 8) {
  order.status = status
  order.returns.splice(0).forEach((giveBack) => giveBack())
}

/** Such an order holds nothing any more. */
export const isCalledOff = ({ status }: Order) => [0, 7, 8].includes(status)

export function closeIfLate(order: Order) {
  if (order.status === 1 && Date.now() >= order.payBefore) callOff(order, 8)
}

/** The platform refunds by itself after a while, unless somebody has to decide. */
export function askForRefund(order: Order) {
  order.status = 6
  if (order.isRefundReviewed) return
  setTimeout(() => order.status === 6 && callOff(order, 7), 30 * second).unref()
}
