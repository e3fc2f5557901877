import { BaseController } from '@/framework/controllers/BaseController'
import { onBackHome } from '@/framework/navigation/backHome'
import { globalSettings } from '@/data/globalSettings'
import { messagesTab } from './mainTabItems'
import { openLoginFromStart } from '@/session/routes'

export class MainTabController extends BaseController {
  currentIndex = 0

  override onInit() {
    onBackHome(() => (this.currentIndex = 0))
  }

  override onUserLogout() {
    if (this.currentIndex === messagesTab) this.currentIndex = 0
  }

  onMainTabTap(index: number) {
    if (index === messagesTab && globalSettings.globalNotLoggedIn) openLoginFromStart()
    else this.currentIndex = index
  }
}
