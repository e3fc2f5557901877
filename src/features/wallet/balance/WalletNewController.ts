import { PagedListController } from '@/framework/controllers/PagedListController'
import { reportError } from '@/framework/reportError'
import type { PageQuery } from '@/data/paging'
import { fetchWalletInfo, fetchWalletLogs, withdrawalsOnly, type WalletInfo } from '../balanceWallet'
import type { WalletRecord } from '../walletRecords'

const filters = {
  全部: {},
  收款: { type: 1 },
  退款: { type: 2 },
  提现: withdrawalsOnly,
}
type Filter = keyof typeof filters

/** The user's balance with its transactions. */
export class WalletNewController extends PagedListController<WalletRecord> {
  readonly filters = Object.keys(filters) as Filter[]
  protected readonly key = 'id'
  override filter: Filter = '全部'
  info: WalletInfo | null = null

  /** The wallet's id is an optional parameter, so the records load even if this fails. */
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

  /** The user may have withdrawn money on the page above. */
  override onPageVisibleAgain() {
    void this.loadWalletInfo()
    void this.refreshSilentlyFromStart()
  }
}
