import { withDecimal } from '@/data/amounts'
import { RouteAwareController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { fetchUserInfo } from '@/session/userRequests'
import { fetchChargeCardRights, fetchIsCharged, type ChargeCardRights } from '@/features/wallet/chargeCard'
import { orderCharge } from '@/features/wallet/recharge/orderCharge'
import { openCashier } from '@/features/wallet/routes'
import { openCardRecharge } from '../routes'

/** The first top-up activates the membership card. */
export class CommunityBuyCardController extends RouteAwareController {
  rights: ChargeCardRights | null = null
  isOpened = false

  protected override async load() {
    const around = [fetchUserInfo(), this.loadIsOpened()].map((part) => part.catch(reportError))
    await this.loadRights()
    await Promise.all(around)
  }

  private async loadRights() {
    return (this.rights ??= await fetchChargeCardRights())
  }

  private async loadIsOpened() {
    return (this.isOpened ||= await fetchIsCharged())
  }

  /** Checks the card's state again first, because a recent payment may have activated it. */
  async openCard() {
    if (await this.loadIsOpened()) return this.goToRecharge()
    const { firstChargeAmt } = await this.loadRights()
    const orderNo = await orderCharge(withDecimal(firstChargeAmt ?? 0))
    if (orderNo && this.page.isOpen) void openCashier(orderNo)
  }

  private goToRecharge() {
    if (this.page.isOpen) void openCardRecharge({ inPlaceOf: this.page })
  }
}
