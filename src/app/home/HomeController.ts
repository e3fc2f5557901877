import { watch } from 'vue'
import { firstScreen } from '@/data/firstScreen'
import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { crash } from '@/platform/crash'
import { userSession } from '@/session/session'
import { verifyRefreshToken } from '@/session/verifyRefreshToken'
import { fetchSimpleUserInfo } from '@/session/simpleUser'
import { SimpleUserInfo } from '@/session/userRecords'
import { published } from '@/features/feed/postChanges'

/** What the first tab stands on: the session, and which posts it shows. */
export class HomeController extends BaseController {
  userSummary = SimpleUserInfo.make()
  /** The chosen tab: 关注, 发现 or the city's. */
  tabIndex = 1

  /** A post that the user has published is the first in 关注. */
  override onInit() {
    watch(published, ([newest]) => newest && (this.tabIndex = 0))
  }

  /** Goes on with the session of the last run, as far as the server still knows it. */
  protected override async load(ask: Ask) {
    await firstScreen.shown
    // Loaded before the session may end, because chat then removes what it has stored.
    const chat = await import('@/features/chat/chatSession').catch(() => null)
    await ask(verifyRefreshToken).catch(reportError)
    chat?.autoLoginChat().catch(reportError)
    await this.loadHomeUserBrief(ask).catch(reportError)
  }

  /** Everything that depends on who is signed in. */
  refresh() {
    return this.loadAndMarkCompleted()
  }

  override onUserLogout() {
    this.userSummary = SimpleUserInfo.make()
  }

  private async loadHomeUserBrief(ask: Ask) {
    if (!userSession.isLoggedIn) return
    const user = await ask(fetchSimpleUserInfo)
    // The server sends both in one text, as in "Lv3 热心邻居".
    const [level = null, levelName = null] = user.level?.split(' ') ?? []
    this.userSummary = Object.assign(user, { level, levelName })
    crash.setUser(user.userId ?? '', user.nickName ?? '')
  }
}
