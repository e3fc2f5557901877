import { userSession } from '@/account/session'
import { onAppLifecycleForChat } from '@/chat/chatSession'
import { BaseController } from '@/framework/controllers/BaseController'
import { pages } from '@/framework/navigation/pageStack'
import { reportError } from '@/framework/reportError'
import { shell } from '@/platform/shell'
import { messagesTab } from './mainTabItems'

export class MainTabController extends BaseController {
  currentIndex = 0
  private stopListening = () => {}

  override onInit() {
    this.stopListening = shell.onLifecycle((state) => onAppLifecycleForChat(state).catch(reportError))
  }

  override onClose() {
    this.stopListening()
  }

  override onUserLogout() {
    if (this.currentIndex === messagesTab) this.currentIndex = 0
  }

  onMainTabTap(index: number) {
    if (index === messagesTab && !userSession.isLoggedIn) void pages.open('/login')
    else this.currentIndex = index
  }
}
