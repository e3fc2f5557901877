import { markPaidPagesStale, markPaymentTime } from '@/framework/controllers/dataChanged'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { showToast } from '@/framework/overlays/toasts'
import { fetchNewestOrders } from './list/totalOrders'
import { noteOrderChange } from './orderChanges'
import { OrderStatus } from './orderStatus'
import * as requests from './orderRequests'
import { orderKind, OrderType, type OrderHandle } from './orderTypes'
import { openCashier } from '@/features/wallet/routes'

export const canBeUndone = ({ orderType }: Pick<OrderHandle, 'orderType'>) => !!orderKind(orderType)?.cancel

const irrevocable = '此操作不可撤销'

export const cancelOrder = (order: OrderHandle) =>
  act(order, {
    request: orderKind(order.orderType)?.cancel,
    newState: OrderStatus.cancelled,
    question: '确认取消订单？',
    message: irrevocable,
  })

export const refundOrder = (order: OrderHandle) =>
  act(order, {
    request: orderKind(order.orderType)?.refund,
    newState: OrderStatus.refunding,
    question: '确认申请退款？',
  })

const byNumber = (orderNo: string | null, orderType: number | null = null): OrderHandle => ({
  orderNo,
  orderType,
  orderId: null,
})

export const deleteOrder = (orderNo: string | null) =>
  act(byNumber(orderNo), {
    request: requests.removeTotalOrder,
    newState: 'deleted',
    question: '确认删除订单？',
    message: irrevocable,
  })

export const confirmReceipt = (orderNo: string | null) =>
  act(byNumber(orderNo, OrderType.goods), {
    request: requests.completeShopOrder,
    newState: OrderStatus.awaitingReview,
  })

interface Action {
  request?: (key: string) => Promise<void>
  newState: number | 'deleted'
  question?: string
  message?: string
}

const busyOrders = new Set<string>()

/** Returns whether the request has succeeded. */
async function act(order: OrderHandle, { request, newState, question, message }: Action) {
  const id = order[orderKind(order.orderType)?.requestKey ?? 'orderNo']
  if (!request) return false
  if (!id) return refuse()
  if (busyOrders.has(id)) return false
  busyOrders.add(id)
  try {
    if (question && !(await showConfirmDialog(question, { message }))) return false
    const send = () => request(id)
    if (newState === 'deleted') await send()
    else
      await sendUnlessThere<unknown>(['order', id, newState], { send, find: () => hasState(order, newState) })
    noteOrderChange(order.orderNo, newState)
    // Pages below may show the order, the number of orders or the balance, which a refund changes.
    markPaidPagesStale()
    return true
  } catch (error) {
    reportError(error)
    // The response may be lost, or the order may have changed on another device.
    markPaymentTime()
    return false
  } finally {
    busyOrders.delete(id)
  }
}

async function hasState({ orderType, orderNo }: OrderHandle, state: number) {
  // The page of dine-in orders calls them takeout.
  const types = orderType === OrderType.takeout ? [orderType, OrderType.dineIn] : [orderType!]
  const orders = await fetchNewestOrders(...types)
  const current = orders.find((order) => order.orderNo === orderNo)?.originState
  // A refund may have been granted already.
  return current === state || (state === OrderStatus.refunding && current === OrderStatus.refunded)
}

function refuse() {
  showToast('orderNo为空')
  return false
}

export function openCashierForOrder(orderNo: string | null) {
  if (orderNo) void openCashier(orderNo)
  else refuse()
}
