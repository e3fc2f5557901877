import { reactive } from 'vue'
import { notifyLogin, notifyLogout } from '@/framework/controllers/liveControllers'
import { pages } from '@/framework/navigation/pageStack'
import { reportError } from '@/framework/reportError'
import { apiPost } from '@/net/apiClient'
import { buildSettings } from '@/data/buildSettings'
import { globalSettings } from '@/data/globalSettings'
import { clearCache } from '@/net/cache/responseCache'
import {
  forgetUserValues,
  getStoredUserId,
  readToken,
  storeCredentials,
  storeUserId,
} from '@/data/storedKeys'
import { crash } from '@/platform/crash'
import { dropSignOutReport, reportSignOut } from './signOutReport'
import { tellCompanionsOfSignIn, tellCompanionsOfSignOut } from './companions'
import { UserInfo } from './userRecords'

/** Who is signed in. */
class UserSessionController {
  currentUser = UserInfo.make()

  get isLoggedIn() {
    return !globalSettings.globalNotLoggedIn
  }

  /** Signs in with the server's answer, and tells every open page. */
  start(user: UserInfo) {
    const former = getStoredUserId()
    if (former && former !== user.userId) this.forgetUser()
    dropSignOutReport()
    storeCredentials(user)
    globalSettings.hasSessionEnded = false
    void storeUserId(user.userId ?? '')
    tellCompanionsOfSignIn(user)
    notifyLogin()
    crash.setUser(user.userId ?? '', user.nickName ?? '')
  }

  /** Signs out on this phone, whatever the network does, and leaves nothing of the user behind. */
  logoutSession() {
    clearStoredCredentials()
    this.forgetUser()
  }

  /** No page, list or cache shows anything of the former user any more. */
  forgetUser() {
    clearCache()
    forgetUserValues()
    globalSettings.linkSecretKey = null
    forgetWebPages().catch(reportError)
    tellCompanionsOfSignOut()
    this.currentUser = UserInfo.make()
    notifyLogout()
    pages.closeGuarded()
  }
}

export const userSession = reactive(new UserSessionController())

/** Our own web pages may know who was signed in. */
async function forgetWebPages() {
  const { forgetVisits } = await import('@/platform/webView')
  await forgetVisits(buildSettings.trustedWebHosts.map((host) => `https://${host}`))
}

/** Tells the server which phone the user's notifications go to. */
export const uploadDeviceToken = (deviceToken: string) =>
  apiPost('/v2/user/updateTokenByUser', { data: { deviceToken }, quiet: true }).catch(() => {})

/** Nothing waits for the server here: the report goes out with the token of the session that ends. */
function clearStoredCredentials() {
  if (readToken()) void reportSignOut(readToken())
  storeCredentials({})
  globalSettings.hasSessionEnded = false
  void storeUserId('')
}
