import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { fetchMessageCount } from '@/shared/fetchMessageCount'
import type { Amount } from '@/data/records'
import { fetchWalletInfo } from '@/features/wallet/balanceWallet'
import { fetchRealNameState } from '@/features/wallet/realName'
import { fetchUserProfile, readKnownProfile } from '../profile/userProfiles'
import { userSession } from '@/session/session'
import type { UserProfile } from '@/session/userRecords'
import { openWallet } from '@/features/wallet/routes'

/** What the page shows of the signed-in user. */
const nothingOwn = () => ({
  profile: null as UserProfile | null,
  /** Only then is there a wallet to show. */
  realNameVerified: false,
  /** None until it is known. */
  walletAmount: null as Amount | null,
  unreadMessageCount: 0,
})

export class MineController extends BaseController {
  own = nothingOwn()

  override onReady() {
    super.onReady()
    this.showKnownProfile().catch(reportError)
    this.refreshMessageCount().catch(reportError)
  }

  private async showKnownProfile() {
    if (!userSession.isLoggedIn) return
    const known = await this.askNewest('known', readKnownProfile)
    // The answer of the server may have been quicker.
    this.own.profile ??= known
  }

  protected override async load(ask: Ask) {
    if (userSession.isLoggedIn) await Promise.all([this.loadProfile(), this.loadWallet(ask)])
  }

  private async loadProfile() {
    this.own.profile = (await fetchUserProfile()) ?? this.own.profile
  }

  private async loadWallet(ask: Ask) {
    this.own.realNameVerified = await fetchRealNameState()
    this.own.walletAmount = (await ask(fetchWalletInfo)).amount ?? 0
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
    if (userSession.isLoggedIn)
      this.own.unreadMessageCount = await this.askNewest('messages', fetchMessageCount)
  }

  override onPageVisibleAgain() {
    super.onPageVisibleAgain()
    this.refreshMessageCount().catch(reportError)
  }

  protected override watches(): Marker[] {
    return ['paidPages', 'userInfo', ...(this.own.unreadMessageCount > 0 ? ['messagesRead' as const] : [])]
  }

  override onUserLogout() {
    this.own = nothingOwn()
  }
}
