import { hasPhoneService, onPhone, phoneService } from './phone'
import { standIn } from './standIn'

interface Push {
  initAnalytics(androidKey: string, iosKey: string, channel: string, messageSecret: string): Promise<void>
  setLogging(isOn: boolean): Promise<void>
  registerForPush(iosKey: string, channel: string): Promise<void>
  /** "" until the registration has finished. */
  readDeviceToken(): Promise<string>
  onCustomMessage(handler: (message: string) => void): () => void
  onNotification(handler: (message: string) => void): () => void
  /** Also reports a notification that was tapped before the subscription. */
  onNotificationOpened(handler: (message: string) => void): () => void
  /** The next notifications add to this count. */
  setBadge(count: number): Promise<void>
  removeLauncherBadge(): Promise<void>
}

/** Umeng. Subscribing doesn't start the service. */
export const push: Push = onPhone ? phonePush() : browserPush()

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
  const {
    state: phone,
    respond,
    on,
  } = standIn('push', { token: 'browser', badge: 0 }, ['notificationOpened'])
  const log = (operation: string) => async () => console.info(`push: ${operation}`)
  return {
    initAnalytics: () => respond('initAnalytics', log('initAnalytics')),
    setLogging: () => respond('setLogging', log('setLogging')),
    registerForPush: () => respond('registerForPush', log('registerForPush')),
    readDeviceToken: () => respond('readDeviceToken', () => phone.token),
    onCustomMessage: (handler) => on('customMessage', handler),
    onNotification: (handler) => on('notification', handler),
    onNotificationOpened: (handler) => on('notificationOpened', handler),
    setBadge: async (count) => void (phone.badge = count),
    removeLauncherBadge: async () => void (phone.badge = 0),
  }
}
