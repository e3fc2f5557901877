import { RouteAwareController } from '@/framework/controllers/BaseController'
import { changedAt } from '@/framework/controllers/dataChanged'
import { fetchAddressList, type ShippingAddress } from './shippingAddresses'

/** The user's addresses; a checkout opens them to choose one. */
export class AddressManageController extends RouteAwareController {
  addresses: ShippingAddress[] = []

  protected override async load() {
    this.addresses = await fetchAddressList()
  }

  protected override isStale() {
    return this.lastLoadedAt < changedAt.addresses
  }

  choose(address: ShippingAddress) {
    if (this.page.text('type') === 'select') this.page.close(address)
  }
}
