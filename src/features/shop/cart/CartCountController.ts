import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { userSession } from '@/session/session'
import { fetchShopCartCount } from './cartRequests'

export class CartCountController extends BaseController {
  count = 0

  protected override async load() {
    if (userSession.isLoggedIn) this.count = await fetchShopCartCount()
  }

  protected override watches(): Marker[] {
    return ['goodsCart']
  }

  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }

  override onUserLogout() {
    this.count = 0
  }
}
