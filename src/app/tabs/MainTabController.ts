import { BaseController } from '@/framework/controllers/BaseController'
import { onBackHome } from '@/framework/navigation/backHome'
import { reportError } from '@/framework/reportError'
import { globalSettings } from '@/data/globalSettings'
import { messagesTab } from './mainTabItems'
import { openLoginFromStart } from '@/session/routes'

export class MainTabController extends BaseController {
  currentIndex = 0

  override onInit() {
    onBackHome(() => (this.currentIndex = 0))
  }

  /** What has started the app may lead on from here. */
  override onReady() {
    super.onReady()
    const listen = () => import('../links/incomingLinks').then(({ listenForLinks }) => listenForLinks())
    requestIdleCallback(() => listen().catch(reportError), { timeout: 1000 })
  }

  override onUserLogout() {
    if (this.currentIndex === messagesTab) this.currentIndex = 0
  }

  onMainTabTap(index: number) {
    if (index === messagesTab && globalSettings.globalNotLoggedIn) openLoginFromStart()
    else this.currentIndex = index
  }
}
