/*
 * Holds what the user's own page shows in a single object, `own`. It starts from stored values,
 * then loading replaces the profile and the wallet side by side. The message count takes a
 * separate path, when the page is ready and whenever it is visible again. A sign-out swaps the
 * whole object for a new one.
 */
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

/** Stored so that the wallet's row is there from the start and doesn't shift the page. */
const walletKey = 'hasWallet'

/**
 * A function, because the stored values must be read anew for each controller and after a
 * sign-out.
 */
const lastKnown = () => ({
  profile: readKnownProfile(),
  /** Only verified users have a wallet. */
  realNameVerified: KeyValueStore.getBool(walletKey),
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
    // `this.own` on the left is evaluated before the await, so an answer that comes after a
    // sign-out lands in the discarded object. Without a profile in the answer, the shown one
    // stays.
    this.own.profile = (await fetchUserProfile()) ?? this.own.profile
  }

  private async loadWallet(ask: Ask) {
    const isVerified = await fetchRealNameState()
    this.own.realNameVerified = isVerified
    void KeyValueStore.setBool(walletKey, isVerified)
    // Asked for last, so the wallet's row already shows while the amount is on its way.
    this.own.walletAmount = (await ask(fetchWalletInfo)).amount ?? 0
  }

  onPullRefresh() {
    void this.loadAndMarkCompleted()
  }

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
    // With no unread messages, reading them can't change anything here, so that mark causes no
    // reload.
    return ['paidPages', 'userInfo', ...(this.own.unreadMessageCount > 0 ? ['messagesRead' as const] : [])]
  }

  override onUserLogout() {
    this.own = lastKnown()
  }
}
