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
import { saysSame } from './saysSame'

export interface Purchase {
  orderType: number
  /** What is sent. */
  body: object
  /** The same, in the words of the order's own record. */
  content: object
  /** As the page shows it. */
  amount: Amount
}

export interface PlacedOrder {
  orderNo: string | null
  /** Whether something is to be paid; null when the server doesn't say. */
  isPay: boolean | null
  /** What the user has agreed to pay. */
  amount: Amount
}

/** Places an order of any kind: `send` asks the server for it. Without a response the order is looked for in the list. */
export function placeOrder(
  { orderType, body, content, amount }: Purchase,
  send: (body: object) => Promise<unknown>,
) {
  return sendUnlessThere<PlacedOrder>(['order', orderType, body], {
    async send() {
      // There may be a new order although no response comes.
      const response = await send(body).finally(markPaidListsStale)
      const { orderNo, isPay } = isJsonMap(response) ? response : {}
      return { orderNo: asT(id, orderNo), isPay: asT(truth, isPay), amount }
    },
    async find(isNew) {
      // One that costs nothing can be used at once.
      const states = [OrderStatus.awaitingPayment, ...(Number(amount) ? [] : [OrderStatus.usable])]
      const order = (await fetchNewestOrders(orderType)).find(
        ({ originState, createTime, snapshot }) =>
          states.some((state) => state === originState) && isNew(createTime) && saysSame(snapshot, content),
      )
      const isPay = order?.originState === OrderStatus.awaitingPayment
      return order && { orderNo: order.orderNo, isPay, amount }
    },
  })
}

interface Onward extends Placing {
  /** Where the purchase ends: as a rule in the list of all orders. */
  next?: Route
  /** For an order that has cost nothing. */
  success?: string
}

/** Goes on from a new order: to the cashier, or straight to where it can be seen. */
export function openPlacedOrder({ orderNo, isPay, amount }: PlacedOrder, onward: Onward = {}) {
  const { next = myOrders, success, ...placing } = onward
  if (isPay && orderNo) return openCashier(orderNo, { next, amount, ...placing })
  if (isPay === false && success) showToast(success)
  return next.open({}, placing)
}
