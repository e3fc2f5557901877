/*
 * Asks for the notification permission, then starts analytics and push, and finally looks for the
 * device token to store and upload it. startPush returns as soon as the permission step has ended;
 * the setup goes on in the background and reports its own errors. Inside the setup the order
 * matters: analytics, a pause, registration, then the token.
 */
import { uploadDeviceToken } from '@/session/session'
import { reportError } from '@/framework/reportError'
import { wait } from '@/framework/timing/wait'
import { buildSettings } from '@/data/buildSettings'
import { globalSettings } from '@/data/globalSettings'
import { debugPrint } from '@/data/log'
import { storeDeviceToken } from '@/data/storedKeys'
import { permissions } from '@/platform/permissions'
import { push } from '@/platform/push'

/** Push and analytics start even if the user refuses notifications. */
export async function startPush() {
  await requestNotificationPermission().catch(reportError)
  setupPushAndAnalytics(globalSettings.installChannel).catch(reportError)
}

async function requestNotificationPermission() {
  const isGranted = (await permissions.status('notification')) === 'granted'
  debugPrint(`requestNotificationPermission:${isGranted}`)
  if (!isGranted) await permissions.request('notification')
}

async function setupPushAndAnalytics(channel: string) {
  const { umengAndroidKey, umengIosKey, umengMessageSecret } = buildSettings
  // Not awaited, so the three seconds below count from the call and not from its end.
  push.initAnalytics(umengAndroidKey, umengIosKey, channel, umengMessageSecret).catch(reportError)
  // The service ignores registrations right after its start.
  await wait(3000)
  push.setLogging(true).catch(reportError)
  push.registerForPush(umengIosKey, channel).catch(reportError)
  push.onCustomMessage(() => debugPrint('umeng custom Message'))
  push.onNotification(() => debugPrint('umeng notification Message'))
  await registerDeviceToken()
}

/**
 * With a wait of five seconds before each read, the search ends after roughly 25 seconds without a
 * token.
 */
const attempts = 5

/** The service needs some seconds to create the token. A guest's token is uploaded at the next sign-in. */
async function registerDeviceToken() {
  for (let attempt = 0; attempt < attempts; attempt++) {
    await wait(5000)
    // A failed read counts as "no token yet", so the loop goes on to the next attempt.
    const token = await push.readDeviceToken().catch(() => '')
    debugPrint(`pushRegisteredId(${attempt}):${!!token}`)
    if (!token) continue
    void storeDeviceToken(token)
    if (!globalSettings.globalNotLoggedIn) await uploadDeviceToken(token)
    return
  }
}
