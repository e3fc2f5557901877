import { phoneCity } from '@/features/feed/lists/phoneCity'
import { markOnline } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { isOnlineNow, watchConnectivity } from '@/net/connectivity'
import { debugPrint } from '@/data/log'
import { checkForUpdate } from '@/features/update/checkForUpdate'
import type { HomeController } from './HomeController'
import { askForConsent } from '../consent/askForConsent'
import { setupConsentServices } from '../consent/consentServices'
import { startPush } from '../push/startPush'
import { fetchSplashAd } from '../splash/splashAd'

/** What the app does once its home is there; without a network, most of it as soon as that comes. */
export async function startHome(home: HomeController, wasOnlineAtFirst: boolean) {
  let wasOnline = await isOnlineNow()
  debugPrint(`当前网络状态：${wasOnline}`)
  if (wasOnline) return startOnline(home, !wasOnlineAtFirst)

  watchConnectivity((online) => {
    debugPrint(`网络状态变化：${wasOnline}->${online}`)
    if (online && !wasOnline) startOnline(home, true).catch(reportError)
    wasOnline ||= online
  })
}

/** The phone asks for one permission after the other, so the position comes last. */
async function startOnline(home: HomeController, wasOffline: boolean) {
  await askForConsent()
  if (wasOffline) {
    void home.refresh()
    markOnline()
  }
  fetchSplashAd().catch(reportError)
  checkForUpdate().catch(reportError)
  await setupConsentServices()
  await startPush()
  await phoneCity.locate()
}
