import { RouteAwareController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { fetchUserInfo } from '@/session/userRequests'
import { fetchChargeCardRights, fetchIsCharged, type ChargeCardRights } from '@/features/wallet/chargeCard'
import { openCardPurchase, openCardRecharge } from '../routes'

/** The user's membership card, and with it how much money and how many points their account has. */
export class MemberCardController extends RouteAwareController {
  /** Whether the card has been bought; null until that is known. */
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

  /** What was paid there, or at a counter meanwhile, shows in the balance. */
  async openCardPage() {
    await (this.isOpened ? openCardRecharge() : openCardPurchase())
    await this.loadAndMarkCompleted()
  }

  override onUserLogout() {
    this.isOpened = null
  }
}
