import { RouteAwareController } from '@/framework/controllers/BaseController'
import { ApiRefusal } from '@/net/apiErrors'

/** A page from which something is ordered. */
export abstract class CheckoutController extends RouteAwareController {
  /** Loads again after a refusal: prices, times or stock may have changed. What was chosen stays while it is on offer. */
  protected reloadIfRefused<T>(order: Promise<T>) {
    return order.catch((error) => {
      if (error instanceof ApiRefusal) void this.loadAndMarkCompleted()
      throw error
    })
  }
}
