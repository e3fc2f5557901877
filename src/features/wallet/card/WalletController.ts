import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { QVScrollViewState } from '@/framework/enums'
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
  /** The last request for a code has brought none. */
  hasCodeFailed = false

  override onInit() {
    // The records wait for the card.
    this.pagingState.state = QVScrollViewState.initializing
  }

  protected override async load() {
    this.card = await fetchChargeCard()
    this.loadPayCode().catch(reportError)
    // The user's own page shows money too.
    markUserInfoChanged()
    return this.refreshSilentlyFromStart()
  }

  /** A new code may put an older one out of use. */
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

  /** A payment changes the balance as well as the records. */
  override reloadIfStale() {
    if (this.isStale()) void this.loadAndMarkCompleted()
  }

  openChargeView() {
    return openRecharge(this.card?.cardNo)
  }
}
