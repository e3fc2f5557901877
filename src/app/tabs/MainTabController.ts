import { BaseController } from '@/framework/controllers/BaseController'
import { onBackHome } from '@/framework/navigation/backHome'
import { globalSettings } from '@/data/globalSettings'
import { messagesTab, mineTab } from './mainTabItems'
import { openLoginFromStart } from '@/session/routes'

export class MainTabController extends BaseController {
  currentIndex = 0
  /** A tab that loads before it is shown. */
  earlyIndex?: number

  override onInit() {
    onBackHome(() => (this.currentIndex = 0))
  }

  /** Preloads 我的, because no profile and wallet of the new user are cached yet. */
  override onUserLogin() {
    this.earlyIndex = mineTab
  }

  override onUserLogout() {
    if (this.currentIndex === messagesTab) this.currentIndex = 0
  }

  onMainTabTap(index: number) {
    if (index === messagesTab && globalSettings.globalNotLoggedIn) openLoginFromStart()
    else this.currentIndex = index
  }
}
