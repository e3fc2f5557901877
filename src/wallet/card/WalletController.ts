import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { pages } from '@/framework/navigation/pageStack'
import { reportError } from '@/framework/reportError'
import { pagingQueryJson } from '@/net/pages'
import { fetchCardLogs, fetchCardPayCode, fetchChargeCard, type ChargeCard } from '../chargeCard'
import type { WalletRecord } from '../walletRecords'

/** The charge card with its pay code and records. */
export class WalletController extends RouteAwarePagedListController<WalletRecord> {
  card: ChargeCard | null = null
  payCode = ''
  /** The last request for a code has brought none. */
  hasCodeFailed = false
  private codeRequests = 0

  protected override async load() {
    this.card = await fetchChargeCard()
    this.loadPayCode().catch(reportError)
    void this.refreshSilentlyFromStart()
  }

  /** A new code may put an older one out of use, so only the last one asked for is shown. */
  async loadPayCode() {
    if (!this.card) return
    const request = ++this.codeRequests
    this.hasCodeFailed = false
    try {
      const code = await fetchCardPayCode(this.card.cardNo)
      if (request === this.codeRequests) this.payCode = code
    } catch (error) {
      this.hasCodeFailed = request === this.codeRequests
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
    return pages.open('/chargeView', { arguments: { cardNo: this.card?.cardNo } })
  }
}
