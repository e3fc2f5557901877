import { RouteAwareController } from '@/framework/controllers/BaseController'
import { ApiRefusal } from '@/net/apiErrors'
import { placeOrder } from './placeOrder'

/** A page from which something is ordered. After a refusal it shows what is left: as a rule others were quicker. */
export abstract class CheckoutController extends RouteAwareController {
  protected placeOrder(...order: Parameters<typeof placeOrder>) {
    return placeOrder(...order).catch((error) => {
      if (error instanceof ApiRefusal) void this.loadAndMarkCompleted()
      throw error
    })
  }
}
