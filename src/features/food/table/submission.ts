import { pages } from '@/framework/navigation/pageStack'
import { orderingPaths, openTableOrder } from '../routes'

/** Id of the shop whose table order has been submitted, until this phone has opened the order. */
let submittedAt: string | null = null
let isOrdering = false

export const forgetSubmission = () => void (submittedAt = null)

export function reportSubmission(shopId: string) {
  submittedAt = shopId
  followSubmission()
}

/** Replaces a menu or checkout with the table's order. Other pages stay until the user returns from them. */
export function followSubmission() {
  const page = pages.current
  if (submittedAt === null || isOrdering || !page || !orderingPaths.includes(page.path)) return
  const shopId = submittedAt
  submittedAt = null
  // The older menus of the table are outdated.
  pages.remove(pages.routes.filter((route) => route !== page && orderingPaths.includes(route.path)))
  void openTableOrder(shopId, { inPlaceOf: page })
}

/** Delays `followSubmission` while this phone submits the order itself. */
export async function whileOrdering(order: () => Promise<void>) {
  isOrdering = true
  try {
    await order()
  } finally {
    isOrdering = false
    followSubmission()
  }
}
