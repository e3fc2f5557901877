import { watch } from 'vue'
import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { crash } from '@/platform/crash'
import { userSession } from '@/session/session'
import { verifyRefreshToken } from '@/session/verifyRefreshToken'
import { fetchSimpleUserInfo } from '@/session/simpleUser'
import { SimpleUserInfo } from '@/session/userRecords'
import { published } from '@/features/feed/postChanges'

let announceHome: (home: HomeController) => void
/** The home page's controller, which is never closed. */
export const mountedHome = new Promise<HomeController>((resolve) => (announceHome = resolve))

export class HomeController extends BaseController {
  userSummary = SimpleUserInfo.make()
  /** 0: 关注, 1: 发现, 2: the city. */
  tabIndex = 1

  override onInit() {
    // The user's new post is the first in 关注.
    watch(published, ([newest]) => newest && (this.tabIndex = 0))
  }

  /** Doesn't load yet, because the app's start calls `refresh`. */
  override onReady() {
    announceHome(this)
  }

  protected override async load(ask: Ask) {
    // Loaded before the session can end, because the chat removes its stored data at a sign-out.
    const chat = await import('@/features/chat/chatSession').catch(() => null)
    await ask(verifyRefreshToken).catch(reportError)
    chat?.autoLoginChat().catch(reportError)
    await this.loadHomeUserBrief(ask).catch(reportError)
  }

  refresh() {
    return this.loadAndMarkCompleted()
  }

  override onUserLogout() {
    this.userSummary = SimpleUserInfo.make()
  }

  private async loadHomeUserBrief(ask: Ask) {
    if (!userSession.isLoggedIn) return
    const user = await ask(fetchSimpleUserInfo)
    // "Lv3 热心邻居"
    const [level = null, levelName = null] = user.level?.split(' ') ?? []
    this.userSummary = Object.assign(user, { level, levelName })
    crash.setUser(user.userId ?? '', user.nickName ?? '')
  }
}
