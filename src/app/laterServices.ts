import { initChatSdk, onAppLifecycleForChat } from '@/features/chat/chatSession'
import { letMouseActAsFinger } from './mouseAsFinger'
import { pages } from '@/framework/navigation/pageStack'
import { reportError } from '@/framework/reportError'
import { chooseFirstLocale } from '@/framework/texts/translations'
import { buildSettings } from '@/data/buildSettings'
import { globalSettings } from '@/data/globalSettings'
import { watchConnectivity } from '@/net/connectivity'
import { sendSignOutReport } from '@/session/signOutReport'
import { crash } from '@/platform/crash'
import { keepPictures } from '@/platform/keptPictures'
import { shell } from '@/platform/shell'
import { whenConsented } from './consent/consent'
import { fetchLikelyPages } from './tabs/mainTabItems'

/** What the first page does without starts once it is there, and nothing waits for it. */
export async function startLaterServices() {
  shell.onBackKey(() => void pages.back())
  letMouseActAsFinger()
  chooseFirstLocale()
  void fetchLikelyPages()
  keepPictures().catch(reportError)
  await whenConsented()
  crash
    .start({
      dsn: buildSettings.crashReportDsn,
      environment: globalSettings.environmentName,
      replays: { all: 0.1, withError: 1 },
    })
    .catch(reportError)
  void sendSignOutReport()
  watchConnectivity((online) => online && void sendSignOutReport())
  void initChatSdk()
  shell.onLifecycle((state) => onAppLifecycleForChat(state).catch(reportError))
}
