import { dayMemory } from '@/net/dayMemory'
import { serverNow } from '@/net/serverClock'

/** An order that the server has named, and that may still be unpaid. */
interface OpenOrder {
  /** Tells the purchase and its user from every other, without saying what it is. */
  purchase: string
  orderNo: string
  since: number
}

const memory = dayMemory<OpenOrder>('openOrders')

export const findOpenOrder = (purchase: string) => memory.read().find((order) => order.purchase === purchase)

export const isNamed = (orderNo: string | null) => memory.read().some((order) => order.orderNo === orderNo)

/** The newest of a purchase comes first. */
export function noteOpenOrder(purchase: string, orderNo: string) {
  const others = memory.read().filter((order) => order.orderNo !== orderNo)
  memory.write([{ purchase, orderNo, since: serverNow() }, ...others])
}
