import { RouteAwareController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { ApiRefusal } from '@/net/apiErrors'
import { userSession } from '@/session/session'
import { placeOrder } from './placeOrder'
import { findUnpaidOrder, offerUnpaidOrder, type Wanted } from './unpaidOrders'

/** A page on which something can be ordered. */
export abstract class CheckoutController extends RouteAwareController {
  private hasLookedForUnpaid = false

  /**
   * For `load`: offers the user's unpaid order for the same thing, beside the other requests. It does so once, and again
   * after a refusal, because that order may hold what is missing.
   */
  protected lookForUnpaid(wanted: Wanted) {
    if (!this.hasLookedForUnpaid) this.offerUnpaid(wanted).catch(reportError)
  }

  /** Gives whether there is such an order. */
  protected async offerUnpaid(wanted: Wanted) {
    if (!userSession.isLoggedIn) return false
    const unpaid = await this.askNewest('unpaid order', () => findUnpaidOrder(wanted))
    this.hasLookedForUnpaid = true
    if (unpaid) void offerUnpaidOrder(unpaid, this.page, wanted.isUnique)
    return !!unpaid
  }

  /** After a refusal the page loads again: prices, times or stock may have changed. */
  protected async placeOrder(...order: Parameters<typeof placeOrder>) {
    this.hasLookedForUnpaid = true
    // Drops a look that is still under way.
    this.begin('unpaid order')
    try {
      return await placeOrder(...order)
    } catch (error) {
      if (error instanceof ApiRefusal) {
        this.hasLookedForUnpaid = false
        void this.loadAndMarkCompleted()
      }
      throw error
    }
  }
}
