import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { fetchAddressList, type ShippingAddress } from './shippingAddresses'

export class AddressManageController extends BaseController {
  addresses: ShippingAddress[] = []

  protected override async load() {
    this.addresses = await fetchAddressList()
  }

  protected override watches(): Marker[] {
    return ['addresses']
  }

  choose(address: ShippingAddress) {
    if (this.page.text('type') === 'select') this.page.close(address)
  }
}
