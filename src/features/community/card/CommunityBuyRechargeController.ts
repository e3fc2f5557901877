import type { PageQuery } from '@/data/paging'
import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { reportError } from '@/framework/reportError'
import {
  fetchCardLogs,
  fetchChargeCard,
  fetchChargeCardRights,
  type ChargeCard,
  type ChargeCardRights,
} from '@/features/wallet/chargeCard'
import { ChargeAmount } from '@/features/wallet/recharge/ChargeAmount'
import { orderCharge } from '@/features/wallet/recharge/orderCharge'
import { openCashier } from '@/features/wallet/routes'
import type { WalletRecord } from '@/features/wallet/walletRecords'

export class CommunityBuyRechargeController extends RouteAwarePagedListController<WalletRecord> {
  protected readonly key = 'id'
  readonly amount = new ChargeAmount()
  card: ChargeCard | null = null
  rights: ChargeCardRights | null = null

  protected override async beforeLoad() {
    if (!this.rights) this.loadRights().catch(reportError)
    if (!this.card || this.pagingState.page === 1) this.card = await fetchChargeCard()
    return true
  }

  private async loadRights() {
    this.rights = await fetchChargeCardRights()
  }

  protected override query() {
    return { walletId: this.card?.walletId, type: '1' }
  }

  protected fetchPage(query: PageQuery) {
    return fetchCardLogs(query)
  }

  async recharge() {
    const orderNo = await orderCharge(this.amount.text, this.card?.cardNo)
    if (orderNo && this.page.isOpen) void openCashier(orderNo)
  }

  override onUserLogout() {
    super.onUserLogout()
    this.card = null
  }
}
