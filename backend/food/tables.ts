/*
 * Keeps what each table has ordered and bills it as a whole. Submitting moves dishes from the cart
 * to the table's items and pushes the new cart and state to the sockets. A bill covers the items
 * present when it is made, and its payment removes exactly those.
 */
import { callOff, type Order } from '../orders/order.ts'
import { shareOrder } from '../orders/orders.ts'
import { placeOrder } from '../orders/placeOrder.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { eachInWorld } from '../world.ts'
import { cartLines, cartOf, emptyCart, sumOf, tableOf } from './carts.ts'
import { orderDetails } from './foodOrders.ts'

type TableCall = Pick<Call, 'body' | 'user' | 'secretKey' | 'world'>

const ordered = eachInWorld(() => ({
  items: [] as ReturnType<typeof cartLines>,
  appendCount: 0,
  /** The last dishes are in the kitchen, and nobody is choosing more. */
  isSubmitted: false,
  bill: null as Order | null,
}))
/**
 * Callers change the returned object in place; it is the table's shared state, not a copy.
 */
const orderedAt = (call: TableCall) => ordered(call.world, tableOf(call))

/**
 * Only the digits of the key count: `table3` gives `3`, and a key without digits gives null.
 */
export const tableInfo = (call: TableCall) => ({
  tableNo: call.secretKey.replace(/\D/g, '') || null,
  appendCount: orderedAt(call).appendCount,
})

function push(call: TableCall, target: string, data: unknown) {
  const { secretKey, user, world } = call
  const table = secretKey ? { secretKey } : { secretKey, userId: user?.userId ?? '' }
  world.sockets.push(table, { module: 'FOOD_IN_SHOP', target, data })
}
export const pushCart = (call: TableCall) => push(call, 'cartGet', cartOf(call))

export const appendState = (call: TableCall) => ({ appendState: orderedAt(call).isSubmitted })

export function tableOrder(call: TableCall) {
  const { items } = orderedAt(call)
  return { items, tableNo: tableInfo(call).tableNo, totalPrice: sumOf(items) }
}

export function submitDishes(call: Call) {
  // The cart functions get a copy marked as eating in, so they use the table's cart even if the
  // request lacks the flag.
  const atTable = { ...call, body: { ...call.body, isEatInShop: true as never } }
  const lines = cartLines(atTable)
  if (!lines.length) throw new Refusal(500, '购物车是空的')
  const table = orderedAt(call)
  table.items.push(...lines)
  table.appendCount++
  table.isSubmitted = true
  emptyCart(atTable)
  pushCart(atTable)
  push(call, 'appendState', appendState(call))
}

export const orderMore = (call: Call) => void (orderedAt(call).isSubmitted = false)

/** One bill for the whole table. It is replaced if more was ordered since. */
export function billOf(call: Call) {
  const table = orderedAt(call)
  if (!table.items.length) throw new Refusal(500, '本桌还没有下单')
  const totalAmount = sumOf(table.items)
  const isOpen = table.bill?.status === 1
  // An open bill with an unchanged total is shared with the caller, so a second guest does not
  // cause a second bill.
  if (isOpen && table.bill!.totalAmount === totalAmount) {
    shareOrder(call.world, signedIn(call), table.bill!)
    return table.bill!
  }
  if (isOpen) callOff(table.bill!, 0)
  // A copy is needed because later submissions push into the same `table.items` array.
  const billed = [...table.items]
  return (table.bill = placeOrder(call, {
    type: 72,
    totalAmount,
    details: orderDetails(call, table.items),
    // Dishes are compared by identity, so a second helping of the same dish, ordered after
    // billing, stays owed. The counters are reset only when nothing is left.
    onPaid() {
      // Dishes ordered in the meantime go onto the next bill.
      table.items = table.items.filter((dish) => !billed.includes(dish))
      table.bill = null
      if (!table.items.length) Object.assign(table, { appendCount: 0, isSubmitted: false })
    },
  }))
}
