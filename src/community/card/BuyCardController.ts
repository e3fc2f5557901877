import { withDecimal } from '@/data/amounts'
import { RouteAwareController } from '@/framework/controllers/BaseController'
import { fetchUserInfo } from '@/session/userRequests'
import {
  createChargeOrder,
  fetchChargeCard,
  fetchChargeCardRights,
  fetchIsCharged,
  type ChargeCardRights,
} from '@/wallet/chargeCard'
import { openCashier } from '@/wallet/routes'
import { openCardRecharge } from '../routes'

/** Sells the membership card: its first charge opens it. */
export class BuyCardController extends RouteAwareController {
  rights: ChargeCardRights | null = null
  /** A card is bought once. */
  isOpened = false

  protected override async load() {
    await Promise.all([fetchUserInfo(), this.loadRights(), this.loadIsOpened()])
  }

  private async loadRights() {
    return (this.rights ??= await fetchChargeCardRights())
  }

  private async loadIsOpened() {
    return (this.isOpened ||= await fetchIsCharged())
  }

  /** An order may have been paid although its answer never came, so the server says whether the card is still to buy. */
  async openCard() {
    if (await this.loadIsOpened()) return this.goToRecharge()
    const { firstChargeAmt } = await this.loadRights()
    const { cardNo } = await fetchChargeCard()
    const orderNo = await createChargeOrder(withDecimal(firstChargeAmt ?? 0), cardNo)
    if (this.page.isOpen) void openCashier(orderNo)
  }

  private goToRecharge() {
    if (this.page.isOpen) void openCardRecharge({ inPlaceOf: this.page })
  }
}
