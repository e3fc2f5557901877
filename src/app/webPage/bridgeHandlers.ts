import { userSession } from '@/session/session'
import { openAppLink } from '@/framework/navigation/openAppLink'
import { globalSettings } from '@/data/globalSettings'
import { required, text } from '@/data/records'
import { readToken } from '@/data/storedKeys'

interface BridgeHandler {
  run(data: unknown): unknown
  /** Only for pages of our own. */
  isPrivate?: boolean
}

/** What web pages can ask of the app. */
export const bridgeHandlers: Record<string, BridgeHandler> = {
  navigateToSchema: { run: (link) => openAppLink(required(text).read(link)) },
  getToken: { run: readToken, isPrivate: true },
  getDeviceId: { run: () => globalSettings.deviceId, isPrivate: true },
  logout: {
    run() {
      userSession.logoutSession()
      return true
    },
    isPrivate: true,
  },
}
