import { markPaidPagesStale, markPaymentTime } from '@/framework/controllers/dataChanged'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { noteOrderChange } from './orderChanges'
import { OrderStatus } from './orderStatus'
import * as requests from './orderRequests'
import { orderKind, type OrderHandle } from './orderTypes'
import { openCashier } from '@/features/wallet/routes'

/** Whether the order is of a kind that can be cancelled and refunded. */
export const canBeUndone = ({ orderType }: Pick<OrderHandle, 'orderType'>) => !!orderKind(orderType)?.cancel

const irrevocable = '此操作不可撤销'

export const cancelOrder = (order: OrderHandle) =>
  act(order, {
    request: orderKind(order.orderType)?.cancel,
    becomes: OrderStatus.cancelled,
    question: '确认取消订单？',
    message: irrevocable,
  })

export const refundOrder = (order: OrderHandle) =>
  act(order, {
    request: orderKind(order.orderType)?.refund,
    becomes: OrderStatus.refunding,
    question: '确认申请退款？',
  })

/** Orders of any kind are deleted by their numbers. */
const byNumber = (orderNo: string | null): OrderHandle => ({ orderNo, orderType: null, orderId: null })

export const deleteOrder = (orderNo: string | null) =>
  act(byNumber(orderNo), {
    request: requests.removeTotalOrder,
    becomes: 'deleted',
    question: '确认删除订单？',
    message: irrevocable,
  })

/** Only for goods, and without a question. */
export const confirmReceipt = (orderNo: string | null) =>
  act(byNumber(orderNo), { request: requests.completeShopOrder, becomes: OrderStatus.awaitingReview })

interface Action {
  request?: (key: string) => Promise<void>
  /** The order's new state. */
  becomes: number | 'deleted'
  question?: string
  message?: string
}

/** Each order has one action at a time, whichever buttons on whichever pages are tapped. */
const inHand = new Set<string>()

/** Asks the user, where there is a question, and then the server. True means that the server has done it. */
async function act(order: OrderHandle, { request, becomes, question, message }: Action) {
  const id = order[orderKind(order.orderType)?.requestKey ?? 'orderNo']
  if (!request) return false
  if (!id) return refuse()
  if (inHand.has(id)) return false
  inHand.add(id)
  try {
    if (question && !(await showConfirmDialog(question, { message }))) return false
    await request(id)
    noteOrderChange(order.orderNo, becomes)
    // Money may come back, and pages below may show the order or count it.
    markPaidPagesStale()
    return true
  } catch (error) {
    reportError(error)
    // It may have been done although no answer came, or be refused because the order has changed elsewhere.
    markPaymentTime()
    return false
  } finally {
    inHand.delete(id)
  }
}

function refuse() {
  showToast('orderNo为空')
  return false
}

export function openCashierForOrder(orderNo: string | null) {
  if (orderNo) void openCashier(orderNo)
  else refuse()
}
