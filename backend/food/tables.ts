import { callOff, type Order } from '../orders/order.ts'
import { shareOrder } from '../orders/orders.ts'
import { placeOrder } from '../orders/placeOrder.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { eachInWorld } from '../world.ts'
import { cartLines, cartOf, emptyCart, sumOf, tableOf } from './carts.ts'
import { orderDetails } from './foodOrders.ts'

type Asked = Pick<Call, 'body' | 'user' | 'secretKey' | 'world'>

/** What the people at a table have ordered so far. */
const ordered = eachInWorld(() => ({
  items: [] as ReturnType<typeof cartLines>,
  /** How often the table has ordered. */
  appendCount: 0,
  /** The last dishes have gone to the kitchen, and nobody has asked for more since. */
  isSubmitted: false,
  bill: null as Order | null,
}))
const orderedAt = (call: Asked) => ordered(call.world, tableOf(call))

export const tableInfo = (call: Asked) => ({
  tableNo: call.secretKey.replace(/\D/g, '') || null,
  appendCount: orderedAt(call).appendCount,
})

/** To every phone at the table. */
function push(call: Asked, target: string, data: unknown) {
  const { secretKey, user, world } = call
  const table = secretKey ? { secretKey } : { secretKey, userId: user?.userId ?? '' }
  world.sockets.push(table, { module: 'FOOD_IN_SHOP', target, data })
}
export const pushCart = (call: Asked) => push(call, 'cartGet', cartOf(call))

export const appendState = (call: Asked) => ({ appendState: orderedAt(call).isSubmitted })

export function tableOrder(call: Asked) {
  const { items } = orderedAt(call)
  return { items, tableNo: tableInfo(call).tableNo, totalPrice: sumOf(items) }
}

/** Sends what is in the cart to the kitchen. */
export function submitDishes(call: Call) {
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

/** One bill for the whole table, whoever asks for it; a new one when more has been ordered since. */
export function billOf(call: Call) {
  const table = orderedAt(call)
  if (!table.items.length) throw new Refusal(500, '本桌还没有下单')
  const totalAmount = sumOf(table.items)
  const isOpen = table.bill?.status === 1
  if (isOpen && table.bill!.totalAmount === totalAmount) {
    shareOrder(call.world, signedIn(call), table.bill!)
    return table.bill!
  }
  if (isOpen) callOff(table.bill!, 0)
  const billed = [...table.items]
  return (table.bill = placeOrder(call, {
    type: 72,
    totalAmount,
    details: orderDetails(call, table.items),
    onPaid() {
      // What was ordered meanwhile awaits a bill of its own.
      table.items = table.items.filter((dish) => !billed.includes(dish))
      table.bill = null
      if (!table.items.length) Object.assign(table, { appendCount: 0, isSubmitted: false })
    },
  }))
}
