/*
 * Starts what the first screen can do without. Input handling, texts, preloading and the home
 * page's own start come first and do not depend on the privacy consent. Crash reports, the
 * sign-out report and chat follow only after whenConsented has resolved. Most steps are not
 * awaited, so a slow one does not hold up the rest.
 */
import { buildSettings } from '@/data/buildSettings'
import { globalSettings } from '@/data/globalSettings'
import { initChatSdk, onAppLifecycleForChat } from '@/features/chat/chatSession'
import { followAbsences } from '@/framework/controllers/followAbsences'
import { pages } from '@/framework/navigation/pageStack'
import { reportError } from '@/framework/reportError'
import { chooseFirstLocale } from '@/framework/texts/translations'
import { watchConnectivity } from '@/net/connectivity'
import { crash } from '@/platform/crash'
import { startPictureCache } from '@/platform/pictureCache'
import { shell } from '@/platform/shell'
import { sendSignOutReport } from '@/session/signOutReport'
import { whenConsented } from '../consent/consent'
import { mountedHome } from '../home/HomeController'
import { letMouseActAsFinger } from '../mouseAsFinger'
import { fetchLikelyPages } from '../tabs/mainTabItems'
import { startHome } from './startHome'

export async function startAfterFirstScreen(wasOnline: boolean) {
  shell.onBackKey(() => void pages.back())
  letMouseActAsFinger()
  chooseFirstLocale()
  void fetchLikelyPages()
  followAbsences()
  startPictureCache().catch(reportError)
  // startHome leads to the question for consent, so it has to be under way before the wait below.
  mountedHome.then((home) => startHome(home, wasOnline)).catch(reportError)
  await whenConsented()
  crash
    .start({
      dsn: buildSettings.crashReportDsn,
      environment: globalSettings.environmentName,
      replays: { all: 0.1, withError: 1 },
    })
    .catch(reportError)
  void sendSignOutReport()
  // Tries the report again whenever the connection is reported as online.
  watchConnectivity((online) => online && void sendSignOutReport())
  void initChatSdk()
  shell.onLifecycle((state) => onAppLifecycleForChat(state).catch(reportError))
}
