import { PagedListController } from '@/framework/controllers/PagedListController'
import { newest } from '@/framework/timing/newest'
import { reportError } from '@/framework/reportError'
import { pagingQueryJson } from '@/data/paging'
import { fetchWalletInfo, fetchWalletLogs, type WalletInfo } from '../balanceWallet'
import type { WalletRecord } from '../walletRecords'

/** What each filter adds to the question for records. */
const filters = {
  全部: {},
  收款: { type: 1 },
  退款: { type: 2 },
  提现: { bizId: 'BALANCEWITHDRAWAL' },
}
type Filter = keyof typeof filters

/** What the platform holds for the user, and how it came and went. */
export class WalletNewController extends PagedListController<WalletRecord> {
  readonly filters = Object.keys(filters) as Filter[]
  filter: Filter = '全部'
  info: WalletInfo | null = null
  private readonly askInfo = newest(fetchWalletInfo)

  /** The records are asked for by the wallet's id, but come without it too. */
  protected override async beforeLoad() {
    if (!this.info) await this.loadWalletInfo()
    return true
  }

  private async loadWalletInfo() {
    try {
      this.info = (await this.askInfo()) ?? this.info
    } catch (error) {
      reportError(error)
    }
  }

  protected async fetchPage() {
    const query = { walletId: this.info?.id ?? null, ...filters[this.filter] }
    return (await fetchWalletLogs(pagingQueryJson(this.pagingState, query), this.signal)).list
  }

  /** Records of another kind would stand under the wrong name, so the list begins anew. */
  selectFilter(filter: Filter) {
    this.filter = filter
    this.items = null
    void this.loadList({ refresh: true })
  }

  /** A withdrawal has changed the balance. */
  override onPageVisibleAgain() {
    void this.loadWalletInfo()
  }
}
