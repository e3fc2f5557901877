import { userSession } from '@/session/session'
import { leadsToPage, openAppLink } from '@/framework/navigation/openAppLink'
import { globalSettings } from '@/data/globalSettings'
import { required, text } from '@/data/records'
import { readToken } from '@/data/storedKeys'

interface BridgeHandler {
  run(data: unknown, isOurs: boolean): unknown
  /** Only for pages of our own. */
  isPrivate?: boolean
}

/** What web pages can ask of the app. */
export const bridgeHandlers: Record<string, BridgeHandler> = {
  navigateToSchema: {
    run(data, isOurs) {
      const link = required(text).read(data)
      // Nobody can tell here whether the user has tapped, without which a stranger's page opens no other app.
      return (isOurs || leadsToPage(link)) && openAppLink(link)
    },
  },
  getToken: { run: readToken, isPrivate: true },
  getDeviceId: { run: () => globalSettings.deviceId, isPrivate: true },
  logout: {
    run() {
      if (userSession.isLoggedIn) userSession.logoutSession()
      return true
    },
    isPrivate: true,
  },
}
