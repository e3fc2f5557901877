/*
 * Holds the current user and carries out the start and end of a session across credentials,
 * caches, listeners and pages. A sign-out clears the credentials and then calls forgetUser; a
 * sign-in calls it just when a different user was stored before. The rest of the app shares the
 * one userSession.
 */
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
import { callSignInListeners, callSignOutListeners } from './sessionListeners'
import { UserInfo } from './userRecords'

class UserSessionController {
  currentUser = UserInfo.make()

  get isLoggedIn() {
    return !globalSettings.globalNotLoggedIn
  }

  start(user: UserInfo) {
    const former = getStoredUserId()
    // The same user signing in again keeps the cache and the open pages; a change from user 1 to
    // user 2 removes them.
    if (former && former !== user.userId) this.forgetUser()
    dropSignOutReport()
    // Stored before the listeners and pages hear of the sign-in, so that they find the new
    // credentials in place.
    storeCredentials(user)
    globalSettings.hasSessionEnded = false
    void storeUserId(user.userId ?? '')
    callSignInListeners(user)
    notifyLogin()
    crash.setUser(user.userId ?? '', user.nickName ?? '')
  }

  logoutSession() {
    // Goes first, so that listeners and pages told of the sign-out no longer find the old
    // credentials.
    clearStoredCredentials()
    this.forgetUser()
  }

  /**
   * Leaves the credentials alone, because start calls this just before it stores those of the next
   * user.
   */
  forgetUser() {
    clearCache()
    forgetUserValues()
    globalSettings.linkSecretKey = null
    // Not awaited: the remaining steps must not depend on the web view, and a failure is just
    // reported.
    forgetWebPages().catch(reportError)
    callSignOutListeners()
    crash.setUser('', '')
    this.currentUser = UserInfo.make()
    notifyLogout()
    pages.closeGuarded()
  }
}

/**
 * Use this proxy, not a bare instance: views follow a new currentUser only if it is assigned
 * through it.
 */
export const userSession = reactive(new UserSessionController())

/** Our own web pages can have stored data of the user. */
async function forgetWebPages() {
  const { forgetVisits } = await import('@/platform/webView')
  await forgetVisits(buildSettings.trustedWebHosts.map((host) => `https://${host}`))
}

/**
 * Swallows failures, so callers can leave the promise unawaited.
 */
export const uploadDeviceToken = (deviceToken: string) =>
  apiPost('/v2/user/updateTokenByUser', { data: { deviceToken }, quiet: true }).catch(() => {})

/** Reports the sign-out in the background. The report has its own copy of the token. */
function clearStoredCredentials() {
  // Has to read the token before the next line clears it.
  if (readToken()) void reportSignOut(readToken())
  storeCredentials({})
  globalSettings.hasSessionEnded = false
  void storeUserId('')
}
