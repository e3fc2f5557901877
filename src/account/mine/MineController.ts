import { RouteAwareController } from '@/framework/controllers/BaseController'
import { changedAt } from '@/framework/controllers/dataChanged'
import { QVLoadingStatus } from '@/framework/enums'
import { reportError } from '@/framework/reportError'
import { fetchMessageCount } from './fetchMessageCount'
import type { Amount } from '@/data/records'
import { fetchWalletInfo } from '@/wallet/balanceWallet'
import { fetchRealNameState } from '@/wallet/realName'
import { fetchUserProfile, readKnownProfile } from '../profile/userProfiles'
import { userSession } from '@/session/session'
import type { UserProfile } from '@/session/userRecords'
import { openWallet } from '@/wallet/routes'

/** What the page shows of the signed-in user. */
const nothingOwn = () => ({
  profile: null as UserProfile | null,
  /** Only then is there a wallet to show. */
  realNameVerified: false,
  walletAmount: 0 as Amount,
  unreadMessageCount: 0,
})

export class MineController extends RouteAwareController {
  /** A sign-out puts another one in its place, so what arrives later for the former user is never seen. */
  own = nothingOwn()

  override onReady() {
    super.onReady()
    this.showKnownProfile().catch(reportError)
    this.refreshMessageCount().catch(reportError)
  }

  private async showKnownProfile() {
    if (!userSession.isLoggedIn) return
    const { own } = this
    const known = await readKnownProfile()
    own.profile ??= known
  }

  protected override async load() {
    if (userSession.isLoggedIn) await Promise.all([this.loadProfile(), this.loadWallet()])
  }

  private async loadProfile() {
    const { own } = this
    own.profile = (await fetchUserProfile()) ?? own.profile
  }

  private async loadWallet() {
    const { own } = this
    own.realNameVerified = await fetchRealNameState()
    own.walletAmount = (await fetchWalletInfo()).amount ?? 0
  }

  /** Nobody waits for it: the page shows what is new as it comes. */
  onPullRefresh() {
    void this.loadAndMarkCompleted()
  }

  /** Money can be withdrawn there. */
  async openWallet() {
    await openWallet()
    await this.loadAndMarkCompleted()
  }

  async refreshMessageCount() {
    if (!userSession.isLoggedIn) return
    const { own } = this
    own.unreadMessageCount = await fetchMessageCount()
  }

  /** The user has come to the page from another tab. */
  onTabSelected() {
    this.reloadIfStale()
    this.refreshMessageCount().catch(reportError)
  }

  protected override isStale() {
    const { lastLoadedAt, own } = this
    const isReadElsewhere = own.unreadMessageCount > 0 && lastLoadedAt < changedAt.messagesRead
    const hasFailed = this.loadingStatus === QVLoadingStatus.failed
    return hasFailed || isReadElsewhere || lastLoadedAt < changedAt.userInfo || super.isStale()
  }

  override onUserLogout() {
    this.own = nothingOwn()
  }
}
