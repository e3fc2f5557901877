import { isJsonMap } from '@/data/json'
import { asT, id, truth, type Amount } from '@/data/records'
import { openCashier } from '@/features/wallet/routes'
import { markPaidListsStale } from '@/framework/controllers/dataChanged'
import type { Placing } from '@/framework/navigation/pageStack'
import type { Route } from '@/framework/navigation/routes'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { showToast } from '@/framework/overlays/toasts'
import { fetchNewestOrders } from '../list/totalOrders'
import { OrderStatus } from '../orderStatus'
import { myOrders } from '../routes'
import { matches } from './matches'

export interface Purchase {
  orderType: number
  body: object
  /** The fields of the order's snapshot that identify the purchase. */
  content: object
  /** Amount shown on the page. */
  amount: Amount
}

interface PlacedOrder {
  orderNo: string | null
  /** Whether the order needs a payment; null if the response doesn't say. */
  isPay: boolean | null
  amount: Amount
}

export function placeOrder(
  { orderType, body, content, amount }: Purchase,
  send: (body: object) => Promise<unknown>,
) {
  const isFree = !Number(amount)
  return sendUnlessThere<PlacedOrder>(['order', orderType, body], {
    async send() {
      // A request without a response may have created an order.
      const response = await send(body).finally(markPaidListsStale)
      const { orderNo, isPay } = isJsonMap(response) ? response : {}
      return { orderNo: asT(id, orderNo), isPay: asT(truth, isPay), amount }
    },
    async find(isNew) {
      // Free orders skip the payment.
      const states = [OrderStatus.awaitingPayment, ...(isFree ? [OrderStatus.usable] : [])]
      const order = (await fetchNewestOrders(orderType)).find(
        ({ originState, createTime, snapshot }) =>
          states.some((state) => state === originState) && isNew(createTime) && matches(snapshot, content),
      )
      const isPay = order?.originState === OrderStatus.awaitingPayment
      return order && { orderNo: order.orderNo, isPay, amount }
    },
    // Other orders open the cashier, where the user sees what has been ordered.
    arrived: isFree ? { title: '上次的订单已提交', again: '再下一单' } : undefined,
  })
}

interface Onward extends Placing {
  /** Default: the order list. */
  next?: Route
  success?: string
}

export function openPlacedOrder({ orderNo, isPay, amount }: PlacedOrder, onward: Onward = {}) {
  const { next = myOrders, success, ...placing } = onward
  if (isPay && orderNo) return openCashier(orderNo, { next, amount, ...placing })
  if (isPay === false && success) showToast(success)
  return next.open({}, placing)
}
