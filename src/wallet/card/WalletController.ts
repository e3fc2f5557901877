import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { QVScrollViewState } from '@/framework/enums'
import { newest } from '@/framework/timing/newest'
import { reportError } from '@/framework/reportError'
import { pagingQueryJson } from '@/data/paging'
import { fetchCardLogs, fetchCardPayCode, fetchChargeCard, type ChargeCard } from '../chargeCard'
import type { WalletRecord } from '../walletRecords'
import { openRecharge } from '../routes'

/** The charge card with its pay code and records. */
export class WalletController extends RouteAwarePagedListController<WalletRecord> {
  card: ChargeCard | null = null
  payCode = ''
  /** The last request for a code has brought none. */
  hasCodeFailed = false
  /** A new code may put an older one out of use. */
  private readonly askPayCode = newest(fetchCardPayCode)

  override onInit() {
    // The records wait for the card.
    this.pagingState.state = QVScrollViewState.initializing
  }

  protected override async load() {
    this.card = await fetchChargeCard()
    this.loadPayCode().catch(reportError)
    // The user's own page shows money too.
    markUserInfoChanged()
    void this.refreshSilentlyFromStart()
  }

  async loadPayCode() {
    if (!this.card) return
    this.hasCodeFailed = false
    try {
      this.payCode = (await this.askPayCode(this.card.cardNo)) ?? this.payCode
    } catch (error) {
      this.hasCodeFailed = true
      throw error
    }
  }

  protected async fetchPage() {
    const query = pagingQueryJson(this.pagingState, { walletId: this.card?.walletId })
    return (await fetchCardLogs(query, this.signal)).list
  }

  /** A payment changes the balance as well as the records. */
  override reloadIfStale() {
    if (this.isStale()) void this.loadAndMarkCompleted()
  }

  openChargeView() {
    return openRecharge(this.card?.cardNo)
  }
}
