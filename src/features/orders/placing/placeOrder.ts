import { isJsonMap } from '@/data/json'
import { asT, id, truth } from '@/data/records'
import { getStoredUserId } from '@/data/storedKeys'
import { markPaidListsStale } from '@/framework/controllers/dataChanged'
import type { Placing } from '@/framework/navigation/pageStack'
import type { Route } from '@/framework/navigation/routes'
import { apiErrors, ApiFailure, ApiRefusal } from '@/net/apiErrors'
import { isSince } from '@/net/Delivery'
import { showToast } from '@/net/overlay'
import { openCashier } from '@/features/wallet/routes'
import { fetchTotalOrders, type TotalOrderRow } from '../list/totalOrders'
import { OrderStatus } from '../orderStatus'
import { myOrders } from '../routes'
import { findWaiting, fingerprint, isAnswered, noteWaiting, type WaitingOrder } from './waitingOrders'

export interface PlacedOrder {
  orderNo: string | null
  /** Whether something is to be paid; null when the server doesn't say. */
  isPay: boolean | null
  /** Everything that the server has answered; null for an order that was found again. */
  answer: unknown
}

const sending = new Map<string, Promise<PlacedOrder>>()

/**
 * The one way to place an order of any kind: `send` asks the server for it. The same purchase, made again while its
 * order is unpaid, leads back to that order; after an answer that never came the order is first looked for. Nobody goes
 * on with the order of a user who has signed out meanwhile.
 */
export async function placeOrder<B extends object>(
  orderType: number,
  body: B,
  send: (body: B) => Promise<unknown>,
): Promise<PlacedOrder> {
  const user = getStoredUserId()
  const purchase = await fingerprint([user, orderType, body])
  const order = sending.get(purchase) ?? findOrSend(purchase, orderType, () => send(body))
  sending.set(purchase, order)
  const placed = await order.finally(() => sending.delete(purchase))
  if (getStoredUserId() !== user) throw new ApiFailure(apiErrors.cancelled)
  return placed
}

async function findOrSend(purchase: string, orderType: number, send: () => Promise<unknown>) {
  const waiting = findWaiting(purchase)
  const found = waiting && (await findAgain(waiting, orderType))
  if (found) {
    noteWaiting(purchase, { since: waiting.since, orderNo: found.orderNo! })
    return found
  }

  const since = Date.now()
  noteWaiting(purchase, { since })
  const answer = await send()
    .catch((error) => {
      if (error instanceof ApiRefusal) noteWaiting(purchase)
      throw error
    })
    // There may be a new order although no answer came.
    .finally(markPaidListsStale)
  const { orderNo, isPay } = isJsonMap(answer) ? answer : {}
  const placed = { orderNo: asT(id, orderNo), isPay: asT(truth, isPay), answer }
  noteWaiting(purchase, placed.orderNo ? { since, orderNo: placed.orderNo } : undefined)
  return placed
}

async function findAgain({ since, orderNo }: WaitingOrder, orderType: number): Promise<PlacedOrder | null> {
  const query = { orderTypes: [orderType], summaryState: '' }
  const { list } = await fetchTotalOrders({ currentPage: 1, numPerPage: 10, query })
  const isNews = (order: TotalOrderRow) =>
    !isAnswered(order.orderNo) && isSince(order.createTime, since) && (isUnpaid(order) || isFree(order))
  const order = list.find((order) => (orderNo ? order.orderNo === orderNo && isUnpaid(order) : isNews(order)))
  return order ? { orderNo: order.orderNo, isPay: isUnpaid(order), answer: null } : null
}

const isUnpaid = ({ originState }: TotalOrderRow) => originState === OrderStatus.awaitingPayment

/** An order that can be used although nobody has paid for it. One that was paid since then is done with. */
const isFree = ({ originState, snapshot: { payAmount, realAmount } }: TotalOrderRow) =>
  originState === OrderStatus.usable && !(Number(payAmount ?? realAmount) > 0)

interface Onward extends Placing {
  /** Where the purchase ends; as a rule the list of all orders. */
  next?: Route
  /** For an order that has cost nothing. */
  success?: string
}

/** Goes on from a new order: to the cashier, or straight to where it can be seen. */
export function openPlacedOrder({ orderNo, isPay }: PlacedOrder, onward: Onward = {}) {
  const { next = myOrders, success, ...placing } = onward
  if (isPay && orderNo) return openCashier(orderNo, next, placing)
  if (isPay === false && success) showToast(success)
  return next.open({}, placing)
}
