/*
 * Refreshes the home page and listens for links at once, then runs the steps that need a network,
 * now or at the first connection. In startOnline the consent comes before push and the position,
 * and each of the awaited steps ends before the next begins.
 */
import { debugPrint } from '@/data/log'
import { phoneCity } from '@/features/feed/lists/phoneCity'
import { checkForUpdate } from '@/features/update/checkForUpdate'
import { markOnline } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { isOnlineNow, watchConnectivity } from '@/net/connectivity'
import { askForConsent } from '../consent/askForConsent'
import { setupConsentServices } from '../consent/consentServices'
import type { HomeController } from '../home/HomeController'
import { listenForLinks } from '../links/incomingLinks'
import { startPush } from '../push/startPush'
import { fetchSplashAd } from '../splash/splashAd'

/** Without a network, most of it waits for one. */
export async function startHome(home: HomeController, wasOnlineAtFirst: boolean) {
  void home.refresh()
  listenForLinks()
  let wasOnline = await isOnlineNow()
  debugPrint(`当前网络状态：${wasOnline}`)
  // If the app began offline but is online by now, the home page is refreshed a second time.
  if (wasOnline) return startOnline(home, !wasOnlineAtFirst)

  watchConnectivity((online) => {
    debugPrint(`网络状态变化：${wasOnline}->${online}`)
    if (online && !wasOnline) startOnline(home, true).catch(reportError)
    // Stays true after the first connection, so later losses and returns do not run startOnline
    // again.
    wasOnline ||= online
  })
}

async function startOnline(home: HomeController, wasOffline: boolean) {
  await askForConsent()
  if (wasOffline) {
    void home.refresh()
    markOnline()
  }
  // Neither this nor the update check is awaited, so they cannot delay the permission questions.
  fetchSplashAd().catch(reportError)
  checkForUpdate().catch(reportError)
  await setupConsentServices()
  await startPush()
  // Last, because the phone asks for one permission at a time.
  await phoneCity.locate()
}
