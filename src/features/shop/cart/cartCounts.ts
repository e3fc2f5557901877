import type { Ask } from '@/framework/controllers/BaseController'
import { OptimisticValues } from '@/framework/controllers/OptimisticValues'
import { goWithSession } from '@/session/companions'
import { fetchShopCart, saveCount, ShopCartItem } from './cartRequests'

/** The lines whose counts the user has changed. */
const changed = new OptimisticValues<ShopCartItem>((_, line) => saveCount(line))
goWithSession({ onSignOut: () => changed.forget() })

const saves = new Set<Promise<void>>()
let changes = 0

/** A line that has been loaded, with the count that it has by now. */
export const asChanged = (line: ShopCartItem) => changed.get(line.id ?? '', line)

export async function setCount(line: ShopCartItem, count: number) {
  changes++
  const save = changed.set(line.id ?? '', ShopCartItem.make({ ...line, count }))
  saves.add(save)
  await save.finally(() => saves.delete(save))
}

/** Ends when the server has every count that the screen shows; fails when it has refused one. */
export const finishSaves = () => Promise.all(saves)

/** The cart as the server has it, with every change that was made here by then. */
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
