import { markPaidListsStale, markPaymentTime } from '@/framework/controllers/dataChanged'
import { pages } from '@/framework/navigation/pageStack'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/net/overlay'
import * as requests from './orderRequests'
import { orderKind, type OrderHandle } from './orderTypes'
import { openCashier } from '@/wallet/routes'

/** Whether the order is of a kind that can be cancelled and refunded. */
export const canBeUndone = ({ orderType }: Pick<OrderHandle, 'orderType'>) => !!orderKind(orderType)?.cancel

const irrevocable = '此操作不可撤销'

export const cancelOrder = (order: OrderHandle) =>
  act(idOf(order), orderKind(order.orderType)?.cancel, '确认取消订单？', irrevocable)

export const refundOrder = (order: OrderHandle) =>
  act(idOf(order), orderKind(order.orderType)?.refund, '确认申请退款？')

export const deleteOrder = (orderNo: string | null) =>
  act(orderNo, requests.removeTotalOrder, '确认删除订单？', irrevocable)

/** Only for goods, and without a question. */
export const confirmReceipt = (orderNo: string | null) => act(orderNo, requests.completeShopOrder)

const idOf = (order: OrderHandle) => order[orderKind(order.orderType)?.requestKey ?? 'orderNo']

/** Each order has one action at a time, whichever buttons on whichever pages are tapped. */
const inHand = new Set<string>()

/** Asks the user, where there is a question, and then the server. True means that the server has done it. */
async function act(
  id: string | null,
  request?: (key: string) => Promise<void>,
  question?: string,
  message?: string,
) {
  if (!request) return false
  if (!id) return refuse()
  if (inHand.has(id)) return false
  inHand.add(id)
  const page = pages.current
  try {
    if (question && !(await showConfirmDialog(question, { message }))) return false
    await request(id)
    if (!page?.isOpen) markPaidListsStale()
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
