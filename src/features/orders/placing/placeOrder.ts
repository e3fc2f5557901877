import Big from 'big.js'
import { isJsonMap, type JsonMap } from '@/data/json'
import { asT, id, truth, type Amount } from '@/data/records'
import { getStoredUserId } from '@/data/storedKeys'
import { openCashier } from '@/features/wallet/routes'
import { fetchPayState } from '@/features/wallet/payments'
import { markPaidListsStale } from '@/framework/controllers/dataChanged'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import type { Placing } from '@/framework/navigation/pageStack'
import type { Route } from '@/framework/navigation/routes'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { sendOnce, type Arrived } from '@/net/sendOnce'
import { showToast } from '@/net/overlay'
import { countTries, fingerprint } from '@/net/unanswered'
import { fetchTotalOrders, type TotalOrderRow } from '../list/totalOrders'
import { OrderStatus } from '../orderStatus'
import { myOrders } from '../routes'
import { findOpenOrder, isNamed, noteOpenOrder } from './openOrders'
import { saysSame } from './saysSame'

export interface Purchase {
  orderType: number
  /** What is sent. Another address or remark makes another purchase. */
  body: object
  /** What is bought and how many of it, in the words of the order's own record. */
  bought: object
  /** Whether an order is for the same, where that can't be said with the very words of its record. */
  isFor?: (order: JsonMap) => boolean
  /** As the page shows it: the cashier asks for the same. */
  amount: Amount
}

export interface PlacedOrder {
  orderNo: string | null
  /** Whether something is to be paid; null when the server doesn't say. */
  isPay: boolean | null
  /** Everything that the server has answered; null for an order that was found again. */
  answer: unknown
}

/**
 * The one way to place an order of any kind: `send` asks the server for it. The same purchase for the same price, made
 * again while its order is unpaid, leads back to that order.
 */
export async function placeOrder(purchase: Purchase, send: (body: object) => Promise<unknown>) {
  const { orderType, body, amount } = purchase
  const mark = await fingerprint([getStoredUserId(), orderType, body])
  const open = findOpenOrder(mark)
  const again = open && (await fetchNewest(orderType)).find(({ orderNo }) => orderNo === open.orderNo)
  if (again && isUnpaid(again) && (await costs(again, amount))) return foundAgain(again)

  const note = (placed: PlacedOrder) => {
    if (placed.orderNo) noteOpenOrder(mark, placed.orderNo)
    return placed
  }
  const sending = sendOnce<PlacedOrder>({
    thing: `order ${JSON.stringify([orderType, body])}`,
    content: contentOf(purchase),
    look: () => findPlaced(purchase),
    send: async () => {
      // There may be a new order although no answer comes.
      const answer = await send(body).finally(markPaidListsStale)
      const { orderNo, isPay } = isJsonMap(answer) ? answer : {}
      // Also of a user who has signed out meanwhile, and comes back.
      return note({ orderNo: asT(id, orderNo), isPay: asT(truth, isPay), answer })
    },
  })
  return note(await sending)
}

async function fetchNewest(orderType: number) {
  const query = { orderTypes: [orderType], summaryState: '' }
  return (await fetchTotalOrders({ currentPage: 1, numPerPage: 10, query })).list
}

/** Only what the list of orders can say: no address, and no remark. */
const contentOf = ({ bought, amount }: Purchase) => [getStoredUserId(), bought, Number(amount)]

/** Orders of the same things for the same price of which this phone doesn't know yet. */
async function findPlaced(purchase: Purchase): Promise<Arrived<PlacedOrder>[]> {
  const { orderType, bought, isFor, amount } = purchase
  const content = contentOf(purchase)
  // Another purchase that says the same, but goes to another address, could be taken for this one.
  if ((await countTries(content)) > 1) return []
  const orders = (await fetchNewest(orderType)).filter(
    (order) =>
      !isNamed(order.orderNo) &&
      saysSame(order.snapshot, bought) &&
      isFor?.(order.snapshot) !== false &&
      (isUnpaid(order) || isFree(order)),
  )
  const haveSamePrice = await Promise.all(
    orders.map((order) => (isFree(order) ? Number(amount) === 0 : costs(order, amount))),
  )
  return orders
    .filter((_, index) => haveSamePrice[index])
    .map((order) => ({ content, createTime: order.createTime, answer: foundAgain(order) }))
}

const foundAgain = (order: TotalOrderRow): PlacedOrder => ({
  orderNo: order.orderNo,
  isPay: isUnpaid(order),
  answer: null,
})

const costs = async ({ orderNo }: TotalOrderRow, amount: Amount) =>
  Big((await fetchPayState(orderNo ?? '')).payAmount ?? -1).eq(amount)

const isUnpaid = ({ originState }: TotalOrderRow) => originState === OrderStatus.awaitingPayment

/** An order that can be used although nobody has paid for it. One that was paid since then is done with. */
const isFree = ({ originState, snapshot: { payAmount, realAmount } }: TotalOrderRow) =>
  originState === OrderStatus.usable && !(Number(payAmount ?? realAmount) > 0)

/**
 * Nothing is left of what the user asks for, perhaps because an own order holds it: one whose answer was lost, or one
 * forgotten. Then that can be paid in place of the page.
 */
export async function offerUnpaidOrder(orderType: number, bought: object, page: PageRoute) {
  const holds = (order: TotalOrderRow) => isUnpaid(order) && saysSame(order.snapshot, bought)
  const order = (await fetchNewest(orderType)).find(holds)
  if (!order || !page.isOpen) return false
  const isWanted = await showConfirmDialog('你已下单，还未支付', { confirmText: '去支付' })
  if (isWanted && page.isOpen) void openPlacedOrder(foundAgain(order), { inPlaceOf: page })
  return true
}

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
