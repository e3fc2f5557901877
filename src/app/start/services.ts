/*
 * Prepares what the first page needs: the key-value store, the environment, the first guess about
 * the sign-in and the API client's hooks. Slower work, such as opening the secrets, goes on in the
 * returned session promise.
 */
import { requestFeedback } from '@/framework/overlays/requestFeedback'
import { reportError } from '@/framework/reportError'
import { ApiClientSettings } from '@/net/apiClientSettings'
import { buildSettings } from '@/data/buildSettings'
import { globalSettings } from '@/data/globalSettings'
import { KeyValueStore } from '@/data/keyValueStore'
import { debugPrint } from '@/data/log'
import { getStoredUserId, readToken } from '@/data/storedKeys'
import { shell } from '@/platform/shell'
import { weChat } from '@/platform/weChat'
import { loadEnvironment } from './environment'
import { optional } from './optional'
import { requestInterceptors } from './requestInterceptors'

export async function startServices() {
  debugPrint('starting services ...')
  void optional(setHighestRefreshRate)
  // The store must be open before loadEnvironment and getStoredUserId read from it.
  await Promise.all([KeyValueStore.open(), optional(shell.measureInsets)])
  weChat.registerApp(buildSettings.weChatAppId, buildSettings.weChatUniversalLink).catch(reportError)
  loadEnvironment()
  // The first page only needs to know whether the user is signed in. Reading the tokens takes longer.
  globalSettings.globalNotLoggedIn = !getStoredUserId()
  const session = optional(KeyValueStore.openSecrets).then(() => {
    // Corrects the guess above: a stored user id without a token counts as signed out.
    globalSettings.globalNotLoggedIn = !readToken().trim()
  })
  ApiClientSettings.feedback = requestFeedback
  // A function, so that the interceptors are built only after the session is settled.
  ApiClientSettings.interceptors = () => session.then(requestInterceptors)
  debugPrint('All services started...')
  // Wrapped in an object, because an async function that returned the bare promise would make its
  // caller wait for it.
  return { session }
}

async function setHighestRefreshRate() {
  const modes = await shell.displayModes()
  const best = modes.reduce(
    (best, mode) =>
      mode.width === best.width && mode.height === best.height && mode.refreshRate > best.refreshRate
        ? mode
        : best,
    await shell.activeDisplayMode(),
  )
  await shell.setDisplayMode(best)
}
