import { hasPhoneService, onPhone, phoneService } from './phone'
import { standIn } from './standIn'

interface Push {
  initAnalytics(androidKey: string, iosKey: string, channel: string, messageSecret: string): Promise<void>
  setLogging(isOn: boolean): Promise<void>
  registerForPush(iosKey: string, channel: string): Promise<void>
  /** What the server sends this phone's notifications to; "" while there is none. */
  readDeviceToken(): Promise<string>
  onCustomMessage(handler: (message: string) => void): () => void
  onNotification(handler: (message: string) => void): () => void
  /** One that was tapped before anybody listens waits until then. */
  onNotificationOpened(handler: (message: string) => void): () => void
  /** The number that notifications count on from. */
  setBadge(count: number): Promise<void>
  /** The mark on the app's icon. */
  removeLauncherBadge(): Promise<void>
}

/** Push notifications and usage figures (Umeng). Listening alone starts nothing. */
export const push: Push = onPhone ? phonePush() : browserPush()

/** Without an account at the service no notification ever comes. */
function phonePush(): Push {
  if (hasPhoneService('Push')) return phoneService<Push>('Push')
  const nothing = async () => {}
  const never = () => nothing
  return {
    initAnalytics: nothing,
    setLogging: nothing,
    registerForPush: nothing,
    readDeviceToken: async () => '',
    onCustomMessage: never,
    onNotification: never,
    onNotificationOpened: never,
    setBadge: nothing,
    removeLauncherBadge: nothing,
  }
}

function browserPush(): Push {
  const { state: phone, answer, on } = standIn('push', { token: 'browser', badge: 0 }, ['notificationOpened'])
  const log = (operation: string) => async () => console.info(`push: ${operation}`)
  return {
    initAnalytics: () => answer('initAnalytics', log('initAnalytics')),
    setLogging: () => answer('setLogging', log('setLogging')),
    registerForPush: () => answer('registerForPush', log('registerForPush')),
    readDeviceToken: () => answer('readDeviceToken', () => phone.token),
    onCustomMessage: (handler) => on('customMessage', handler),
    onNotification: (handler) => on('notification', handler),
    onNotificationOpened: (handler) => on('notificationOpened', handler),
    setBadge: async (count) => void (phone.badge = count),
    removeLauncherBadge: async () => void (phone.badge = 0),
  }
}
