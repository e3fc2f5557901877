import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { QVScrollViewState } from '@/framework/loadingStates'
import { reportError } from '@/framework/reportError'
import type { PageQuery } from '@/data/paging'
import { fetchCardLogs, fetchCardPayCode, fetchChargeCard, type ChargeCard } from '../chargeCard'
import type { WalletRecord } from '../walletRecords'
import { openRecharge } from '../routes'

/** The charge card with its pay code and records. */
export class WalletController extends RouteAwarePagedListController<WalletRecord> {
  protected readonly key = 'id'
  card: ChargeCard | null = null
  payCode = ''
  hasCodeFailed = false

  override onInit() {
    // Shows the list as loading until the card has loaded.
    this.pagingState.state = QVScrollViewState.initializing
  }

  protected override async load() {
    this.card = await fetchChargeCard()
    this.loadPayCode().catch(reportError)
    // The profile tab shows the balance as well.
    markUserInfoChanged()
    return this.refreshSilentlyFromStart()
  }

  /** Aborts an earlier request, because a new code may invalidate the old one. */
  async loadPayCode() {
    const { card } = this
    if (!card) return
    this.hasCodeFailed = false
    try {
      this.payCode = await this.askNewest('code', () => fetchCardPayCode(card.cardNo))
    } catch (error) {
      this.hasCodeFailed = true
      throw error
    }
  }

  protected override query() {
    return { walletId: this.card?.walletId }
  }

  protected fetchPage(query: PageQuery) {
    return fetchCardLogs(query)
  }

  override reloadIfStale() {
    if (this.isStale()) void this.loadAndMarkCompleted()
  }

  openChargeView() {
    return openRecharge(this.card?.cardNo)
  }
}
