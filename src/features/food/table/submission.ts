import { pages } from '@/framework/navigation/pageStack'
import { choosingPaths, openTableOrder } from '../routes'

/** The shop at whose table the order has gone to the kitchen, while this phone may still be choosing. */
let submittedAt: string | null = null
let isOrdering = false

/** A new menu asks the server anew. */
export const forgetSubmission = () => void (submittedAt = null)

export function reportSubmission(shopId: string) {
  submittedAt = shopId
  followSubmission()
}

/** Leads whoever still chooses to the table's order. Every other page stays until one of those shows again. */
export function followSubmission() {
  const page = pages.current
  if (submittedAt === null || isOrdering || !page || !choosingPaths.includes(page.path)) return
  const shopId = submittedAt
  submittedAt = null
  // Nobody goes back to an older menu of the table.
  pages.remove(pages.routes.filter((route) => route !== page && choosingPaths.includes(route.path)))
  void openTableOrder(shopId, { inPlaceOf: page })
}

/** The order of this phone's own user: what the server reports meanwhile waits for its end. */
export async function whileOrdering(order: () => Promise<void>) {
  isOrdering = true
  try {
    await order()
  } finally {
    isOrdering = false
    followSubmission()
  }
}
