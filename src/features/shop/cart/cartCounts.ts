import type { Ask } from '@/framework/controllers/BaseController'
import { OptimisticValues } from '@/framework/controllers/OptimisticValues'
import { addSessionListener } from '@/session/sessionListeners'
import { fetchShopCart, saveCount, ShopCartItem } from './cartRequests'

/** Lines whose counts have changed since the cart was loaded. */
const changed = new OptimisticValues<ShopCartItem>((_, line) => saveCount(line))
addSessionListener({ onSignOut: () => changed.forget() })

const saves = new Set<Promise<void>>()
let changes = 0

export const withCurrentCount = (line: ShopCartItem) => changed.get(line.id ?? '', line)

export async function setCount(line: ShopCartItem, count: number) {
  changes++
  const save = changed.set(line.id ?? '', ShopCartItem.make({ ...line, count }))
  saves.add(save)
  await save.finally(() => saves.delete(save))
}

export const finishSaves = () => Promise.all(saves)

/** Loads the cart again if a count has changed meanwhile. */
export async function readCart(ask: Ask) {
  for (;;) {
    await finishSaves().catch(() => {})
    const known = changes
    const cart = await ask(fetchShopCart)
    if (known !== changes) continue
    changed.forget()
    return cart
  }
}
