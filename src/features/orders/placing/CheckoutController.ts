import { RouteAwareController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { ApiRefusal } from '@/net/apiErrors'
import { userSession } from '@/session/session'
import { placeOrder } from './placeOrder'
import { findUnpaidOrder, offerUnpaidOrder, type Wanted } from './unpaidOrders'

export abstract class CheckoutController extends RouteAwareController {
  private hasLookedForUnpaid = false

  /** Searches again after a failure: the new order may exist, or an older one may have reserved what is missing. */
  protected lookForUnpaid(wanted: Wanted) {
    if (!this.hasLookedForUnpaid) this.offerUnpaid(wanted).catch(reportError)
  }

  protected async offerUnpaid(wanted: Wanted) {
    if (!userSession.isLoggedIn) return false
    const unpaid = await this.askNewest('unpaid order', () => findUnpaidOrder(wanted))
    this.hasLookedForUnpaid = true
    if (unpaid) void offerUnpaidOrder(unpaid, this.page, wanted.isUnique)
    return !!unpaid
  }

  /** Reloads the page after a refusal, because prices, times or stock may have changed. */
  protected async placeOrder(...order: Parameters<typeof placeOrder>) {
    this.hasLookedForUnpaid = true
    // Aborts a search in progress.
    this.begin('unpaid order')
    try {
      return await placeOrder(...order)
    } catch (error) {
      this.hasLookedForUnpaid = false
      if (error instanceof ApiRefusal) void this.loadAndMarkCompleted()
      throw error
    }
  }
}
