import { KeyValueStore } from '@/data/keyValueStore'

/** An order that is still unpaid, or whose answer never came: the same purchase must not become a second one. */
export interface WaitingOrder {
  /** Tells the purchase and its user from every other, without saying what it is. */
  purchase: string
  /** When it was sent. */
  since: number
  /** Missing until the server has named it. */
  orderNo?: string
}

const storageKey = 'waitingOrders'
const longestWait = 24 * 60 * 60 * 1000

const readAll = () =>
  ((KeyValueStore.getJson(storageKey) ?? []) as WaitingOrder[]).filter(
    ({ since }) => since > Date.now() - longestWait,
  )

const isSame = (purchase: string) => (order: WaitingOrder) => order.purchase === purchase

export const findWaiting = (purchase: string) => readAll().find(isSame(purchase))

/** Whether the order is that of a purchase whose answer has come. */
export const isAnswered = (orderNo: string | null) => readAll().some((order) => order.orderNo === orderNo)

/** Takes the place of what was known of the purchase; without an order it is forgotten. */
export function noteWaiting(purchase: string, order?: Pick<WaitingOrder, 'since' | 'orderNo'>) {
  const others = readAll().filter((known) => !isSame(purchase)(known))
  void KeyValueStore.setJson(storageKey, [...others, ...(order ? [{ ...order, purchase }] : [])])
}

/** A purchase can hold an address and a remark, which nobody should find on the phone. */
export async function fingerprint(purchase: unknown) {
  const bytes = new TextEncoder().encode(JSON.stringify(purchase))
  const digest = await crypto.subtle.digest('SHA-256', bytes)
  return Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0')).join('')
}
