import { reloadIfVisible } from '@/framework/controllers/liveControllers'
import { markPaidListsStale, markPaymentTime } from '@/framework/controllers/dataChanged'
import { pages } from '@/framework/navigation/pageStack'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/net/overlay'
import * as requests from './orderRequests'
import { OrderType } from './orderTypes'

/** What an action must know of an order, be it a row of a list or a page. */
export interface OrderHandle {
  orderType: number | null
  orderNo: string | null
  /** Its id within its own kind. */
  orderId: string | null
}

type Request = (id: string) => Promise<void>
interface Requests {
  cancel: Request
  refund: Request
  /** The kind knows its orders by their ids, not by their numbers. */
  byId?: true
}

const food: Requests = {
  cancel: requests.cancelFoodOrder,
  refund: requests.requestFoodOrderRefund,
  byId: true,
}
const requestsByType: Record<number, Requests | undefined> = {
  [OrderType.activity]: { cancel: requests.cancelActivityOrder, refund: requests.applyActivityOrderRefund },
  [OrderType.goods]: { cancel: requests.cancelShopOrder, refund: requests.applyShopOrderRefund },
  [OrderType.restaurant]: { cancel: requests.cancelRestaurantOrder, refund: requests.refundRestaurantOrder },
  [OrderType.scenic]: { cancel: requests.cancelScenicOrder, refund: requests.refundScenicOrder },
  [OrderType.zone]: { cancel: requests.cancelZoneOrder, refund: requests.applyZoneOrderRefund },
  [OrderType.takeout]: food,
  [OrderType.dineIn]: food,
}

const requestsFor = ({ orderType }: Pick<OrderHandle, 'orderType'>) => requestsByType[orderType ?? 0]

/** Whether the order is of a kind that can be cancelled and refunded. */
export const canBeUndone = (order: Pick<OrderHandle, 'orderType'>) => !!requestsFor(order)

const irrevocable = '此操作不可撤销'

export const cancelOrder = (order: OrderHandle) =>
  act(idOf(order), requestsFor(order)?.cancel, '确认取消订单？', irrevocable)

export const refundOrder = (order: OrderHandle) =>
  act(idOf(order), requestsFor(order)?.refund, '确认申请退款？')

export const deleteOrder = (orderNo: string | null) =>
  act(orderNo, requests.removeTotalOrder, '确认删除订单？', irrevocable)

/** Only for goods, and without a question. */
export const confirmReceipt = (orderNo: string | null) => act(orderNo, requests.completeShopOrder)

const idOf = (order: OrderHandle) => (requestsFor(order)?.byId ? order.orderId : order.orderNo)

/** Each order has one action at a time, whichever buttons on whichever pages are tapped. */
const inHand = new Set<string>()

/** Asks the user, where there is a question, and then the server. True means that the server has done it. */
async function act(id: string | null, request: Request | undefined, question?: string, message?: string) {
  if (!request) return false
  if (!id) return refuse()
  if (inHand.has(id)) return false
  inHand.add(id)
  const page = pages.current
  try {
    if (question && !(await showConfirmDialog(question, { message }))) return false
    await request(id)
    if (!page?.isOpen) tellOfChange(markPaidListsStale)
    return true
  } catch (error) {
    reportError(error)
    // It may have been done although no answer came, or be refused because the order has changed elsewhere.
    tellOfChange(markPaymentTime)
    return false
  } finally {
    inHand.delete(id)
  }
}

/** The user may already see another page, with the order as it was. */
function tellOfChange(mark: () => void) {
  mark()
  reloadIfVisible()
}

function refuse() {
  showToast('orderNo为空')
  return false
}

export function openCashierForOrder(orderNo: string | null) {
  if (orderNo) void pages.open('/paymentPage', { parameters: { orderNo } })
  else refuse()
}
