import { KeyValueStore } from '@/data/keyValueStore'
import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { fetchMessageCount } from '@/shared/fetchMessageCount'
import type { Amount } from '@/data/records'
import { fetchWalletInfo } from '@/features/wallet/balanceWallet'
import { fetchRealNameState } from '@/features/wallet/realName'
import { fetchUserProfile, readKnownProfile } from '../profile/userProfiles'
import { userSession } from '@/session/session'
import { openWallet } from '@/features/wallet/routes'

/** Whether the user had a wallet. Its row then stands there from the start, and pushes nothing away. */
const walletKey = 'hasWallet'

/** What the page shows of the signed-in user: at first what was known the last time. */
const lastKnown = () => ({
  profile: readKnownProfile(),
  /** Only then is there a wallet to show. */
  realNameVerified: KeyValueStore.getBool(walletKey),
  /** None until it is known. */
  walletAmount: null as Amount | null,
  unreadMessageCount: 0,
})

export class MineController extends BaseController {
  own = lastKnown()

  override onReady() {
    super.onReady()
    this.refreshMessageCount().catch(reportError)
  }

  protected override async load(ask: Ask) {
    if (userSession.isLoggedIn) await Promise.all([this.loadProfile(), this.loadWallet(ask)])
  }

  private async loadProfile() {
    this.own.profile = (await fetchUserProfile()) ?? this.own.profile
  }

  private async loadWallet(ask: Ask) {
    const isVerified = await fetchRealNameState()
    this.own.realNameVerified = isVerified
    void KeyValueStore.setBool(walletKey, isVerified)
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
    this.own = lastKnown()
  }
}
