import type { HomeController } from '@/feed/home/HomeController'
import { reloadActiveFeedLists } from '@/feed/lists/feedLists'
import { reportError } from '@/framework/reportError'
import { isOnline, watchConnectivity } from '@/net/connectivity'
import { debugPrint } from '@/net/log'
import { network } from '@/platform/network'
import { checkForUpdate } from '@/update/checkForUpdate'
import { askForConsent } from './consent/askForConsent'
import { setupConsentServices } from './consent/consentServices'
import { startPush } from './push/startPush'
import { fetchSplashAd } from './splash/splashAd'

/** A phone that can't tell counts as online. */
const isOnlineNow = () => network.connections().then(isOnline, () => true)

/** What the app does once its home is there; without a network, most of it as soon as that comes. */
export async function startHome(home: HomeController) {
  let wasOnline = await isOnlineNow()
  debugPrint(`当前网络状态：${wasOnline}`)
  if (wasOnline) {
    await askForConsent()
    return startOnline(home)
  }
  watchConnectivity(async (online) => {
    debugPrint(`网络状态变化：${wasOnline}->${online}`)
    if (!online || wasOnline) return
    wasOnline = true
    await askForConsent()
    void home.refresh()
    reloadActiveFeedLists()
    await startOnline(home)
  })
}

/** The phone asks for one permission after the other, so the position comes last. */
async function startOnline(home: HomeController) {
  fetchSplashAd().catch(reportError)
  checkForUpdate().catch(reportError)
  await setupConsentServices()
  await startPush()
  await home.locateCity()
}
