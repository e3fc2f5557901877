import { RouteAwareController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { fetchUserInfo } from '@/session/userRequests'
import { fetchChargeCardRights, fetchIsCharged, type ChargeCardRights } from '@/features/wallet/chargeCard'
import { openCardPurchase, openCardRecharge } from '../routes'

/** Also reloads the user's profile, which contains the balance and the points. */
export class MemberCardController extends RouteAwareController {
  isOpened: boolean | null = null
  rights: ChargeCardRights | null = null

  protected override async load() {
    await Promise.all([fetchUserInfo(), this.loadIsOpened(), this.loadRights()])
  }

  private async loadIsOpened() {
    if (!this.isOpened) this.isOpened = await fetchIsCharged()
  }

  private async loadRights() {
    this.rights ??= await fetchChargeCardRights()
  }

  protected override watches(): Marker[] {
    return [...super.watches(), 'userInfo', 'activitiesAndUnions']
  }

  async openCardPage() {
    await (this.isOpened ? openCardRecharge() : openCardPurchase())
    await this.loadAndMarkCompleted()
  }

  override onUserLogout() {
    this.isOpened = null
  }
}
