import { PagedListController } from '@/framework/controllers/PagedListController'
import { reportError } from '@/framework/reportError'
import type { PageQuery } from '@/data/paging'
import { fetchWalletInfo, fetchWalletLogs, withdrawalsOnly, type WalletInfo } from '../balanceWallet'
import type { WalletRecord } from '../walletRecords'

/** What each filter adds to the question for records. */
const filters = {
  全部: {},
  收款: { type: 1 },
  退款: { type: 2 },
  提现: withdrawalsOnly,
}
type Filter = keyof typeof filters

/** What the platform holds for the user, and how it came and went. */
export class WalletNewController extends PagedListController<WalletRecord> {
  readonly filters = Object.keys(filters) as Filter[]
  protected readonly key = 'id'
  override filter: Filter = '全部'
  info: WalletInfo | null = null

  /** The records are asked for by the wallet's id, but come without it too. */
  protected override async beforeLoad() {
    if (!this.info) await this.loadWalletInfo()
    return true
  }

  private async loadWalletInfo() {
    try {
      this.info = await this.askNewest('info', fetchWalletInfo)
    } catch (error) {
      reportError(error)
    }
  }

  protected override query() {
    return { walletId: this.info?.id ?? null, ...filters[this.filter] }
  }

  protected fetchPage(query: PageQuery) {
    return fetchWalletLogs(query)
  }

  /** A withdrawal has changed the balance and added a record. */
  override onPageVisibleAgain() {
    void this.loadWalletInfo()
    void this.refreshSilentlyFromStart()
  }
}
