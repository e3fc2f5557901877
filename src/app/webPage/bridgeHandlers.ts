import { userSession } from '@/session/session'
import { leadsToPage, openAppLink } from '@/framework/navigation/openAppLink'
import { globalSettings } from '@/data/globalSettings'
import { required, text } from '@/data/records'
import { readToken } from '@/data/storedKeys'

interface BridgeHandler {
  run(data: unknown, isOurs: boolean): unknown
  /** Only our own pages can call this. */
  isPrivate?: boolean
}

export const bridgeHandlers: Record<string, BridgeHandler> = {
  navigateToSchema: {
    run(data, isOurs) {
      const link = required(text).read(data)
      // Other sites may only open apps after a tap, and the bridge doesn't report taps.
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
