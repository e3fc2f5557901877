import { KeyValueStore } from '@/data/keyValueStore'
import { serverNow } from '@/net/serverClock'

/** An order that the server has named, and that may still be unpaid. */
interface OpenOrder {
  /** Tells the purchase and its user from every other, without saying what it is. */
  purchase: string
  orderNo: string
  since: number
}

const storageKey = 'openOrders'
const longest = 24 * 60 * 60 * 1000

const readAll = () =>
  ((KeyValueStore.getJson(storageKey) ?? []) as OpenOrder[]).filter(
    ({ since }) => since > serverNow() - longest,
  )

export const findOpenOrder = (purchase: string) => readAll().find((order) => order.purchase === purchase)

export const isNamed = (orderNo: string | null) => readAll().some((order) => order.orderNo === orderNo)

/** The newest of a purchase comes first. */
export function noteOpenOrder(purchase: string, orderNo: string) {
  const others = readAll().filter((order) => order.orderNo !== orderNo)
  void KeyValueStore.setJson(storageKey, [{ purchase, orderNo, since: serverNow() }, ...others])
}
