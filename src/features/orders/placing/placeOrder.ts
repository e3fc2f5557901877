import Big from 'big.js'
import { isJsonMap } from '@/data/json'
import { asT, id, truth, type Amount } from '@/data/records'
import { openCashier } from '@/features/wallet/routes'
import { markPaidListsStale } from '@/framework/controllers/dataChanged'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { pages, type Placing } from '@/framework/navigation/pageStack'
import type { Route } from '@/framework/navigation/routes'
import { sendOnce } from '@/framework/sendOnce'
import { apiErrors, ApiFailure } from '@/net/apiErrors'
import { showLoading } from '@/framework/overlays/loading'
import { showToast } from '@/framework/overlays/toasts'
import { userSession } from '@/session/session'
import { describeOrder } from '../list/orderSummary'
import type { TotalOrderRow } from '../list/totalOrders'
import { OrderStatus } from '../orderStatus'
import { myOrders } from '../routes'
import { askToPay, fetchOrdersFor, fetchUnpaidFor, type Wanted } from './ownOrders'
import { saysSame } from './saysSame'

export interface Purchase extends Wanted {
  /** What is sent. */
  body: object
  /** The same, in the words of the order's own record. */
  content: object
  /** As the page shows it. */
  amount: Amount
  /** Nobody can have it twice: an own order stands in the way of another. */
  isUnique?: boolean
}

export interface PlacedOrder {
  orderNo: string | null
  /** Whether something is to be paid; null when the server doesn't say. */
  isPay: boolean | null
  /** What the user has agreed to pay. */
  amount: Amount
  /** Everything that the server has answered; null for an order that was there already. */
  answer: unknown
}

/**
 * The one way to place an order of any kind: `send` asks the server for it. An own order for the same thing that waits
 * to be paid comes first: one that says the same is it, and of any other the user decides.
 */
export async function placeOrder(purchase: Purchase, send: (body: object) => Promise<unknown>) {
  const page = pages.current
  const endLoading = showLoading(null)
  const unpaid = await fetchUnpaidFor(purchase).finally(endLoading)
  // Whoever has left the page meanwhile is asked nothing, and orders nothing.
  if (pages.current !== page) throw new ApiFailure(apiErrors.cancelled)
  const same = unpaid.find(
    ({ order, due }) => saysSame(order.snapshot, purchase.content) && Big(due).eq(purchase.amount),
  )
  const found = same ?? unpaid[0]
  const isWanted = found && (!!same || (await askToPay(found, purchase.isUnique ? '取消' : '重新下单')))
  if (isWanted) return foundAgain(found.order, found.due)
  // Whoever gives no answer orders nothing.
  if (found && (purchase.isUnique || isWanted === undefined)) throw new ApiFailure(apiErrors.cancelled)
  return sendOrder(purchase, send)
}

function sendOrder(
  { body, content, amount, orderType, things }: Purchase,
  send: (body: object) => Promise<unknown>,
) {
  const wanted = { orderType, things }
  return sendOnce<PlacedOrder>({
    thing: `order ${JSON.stringify(wanted)}`,
    content,
    send: async () => {
      // There may be a new order although no answer comes.
      const answer = await send(body).finally(markPaidListsStale)
      const { orderNo, isPay } = isJsonMap(answer) ? answer : {}
      return { orderNo: asT(id, orderNo), isPay: asT(truth, isPay), amount, answer }
    },
    // One that costs nothing can be used at once. One that was paid since then is done with.
    look: async () => {
      if (Number(amount)) return []
      const orders = (await fetchOrdersFor(wanted)).filter(
        ({ originState, snapshot }) => originState === OrderStatus.usable && !Number(snapshot.payAmount),
      )
      return orders.map((order) => ({
        content: saysSame(order.snapshot, content) ? content : undefined,
        createTime: order.createTime,
        answer: foundAgain(order, 0),
        says: `你刚才已经下单：${describeOrder(order)}`,
      }))
    },
    again: '重新下单',
  })
}

const foundAgain = ({ orderNo, originState }: TotalOrderRow, amount: Amount): PlacedOrder => ({
  orderNo,
  isPay: originState === OrderStatus.awaitingPayment,
  amount,
  answer: null,
})

/** Pages whose user knows of the unpaid order: they load again without another question. */
const informed = new WeakSet<PageRoute>()

/**
 * Nothing is left of what a page offers, perhaps because an own order holds it: then that can be paid. A page says so
 * by itself once, and as often as the user taps on it.
 */
export async function offerUnpaidOrder(
  wanted: Wanted,
  page: PageRoute,
  { isTapped, ...onward }: Onward & { isTapped?: boolean } = { inPlaceOf: page },
) {
  if (!wanted.things.length || !userSession.isLoggedIn) return false
  const [unpaid] = await fetchUnpaidFor(wanted)
  if (!unpaid || pages.current !== page || (informed.has(page) && !isTapped)) return false
  informed.add(page)
  if (await askToPay(unpaid)) void openPlacedOrder(foundAgain(unpaid.order, unpaid.due), onward)
  return true
}

interface Onward extends Placing {
  /** Where the purchase ends: as a rule in the list of all orders. Null for where it began. */
  next?: Route | null
  /** For an order that has cost nothing. */
  success?: string
}

/** Goes on from a new order: to the cashier, or straight to where it can be seen. */
export function openPlacedOrder({ orderNo, isPay, amount }: PlacedOrder, onward: Onward = {}) {
  const { next = myOrders, success, ...placing } = onward
  // Whoever comes back from the cashier has seen it there.
  pages.routes.forEach((page) => informed.add(page))
  if (isPay && orderNo) return openCashier(orderNo, { next, amount, ...placing })
  if (isPay === false && success) showToast(success)
  return next?.open({}, placing)
}
