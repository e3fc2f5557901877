/*
 * Brings up the services one after another and leaves the finished interceptors in
 * ApiClientSettings. The order carries dependencies: the key-value store opens before the token
 * and the environment are read, and the environment is loaded before the interceptor list is
 * built. Steps wrapped in optional are kept apart from those whose failure ends the start. Crash
 * reports have a starter of their own.
 */
import { onKickedOffline } from '@/account/kickedOffline'
import { openLogin } from '@/account/openLogin'
import { initChatSdk, loginChat } from '@/chat/chatSession'
import { chooseFirstLocale } from '@/framework/translations'
import { ApiClientSettings } from '@/net/apiClient'
import { buildSettings } from '@/net/buildSettings'
import { globalSettings } from '@/net/globalSettings'
import {
  DebugLogInterceptor,
  HeaderInterceptor,
  LoginRedirectInterceptor,
  TokenRefreshInterceptor,
} from '@/net/interceptors'
import { KeyValueStore } from '@/net/keyValueStore'
import { debugPrint } from '@/net/log'
import { readToken } from '@/net/storedKeys'
import { crash } from '@/platform/crash'
import { shell } from '@/platform/shell'
import { weChat } from '@/platform/weChat'
import { readDeviceFacts } from './consent/deviceFacts'
import { loadEnvironment } from './environment'
import { optional } from './optional'

/** Brings every service that the whole app relies on into a known state, before the first page. */
export async function startServices() {
  debugPrint('starting services ...')
  await optional(chooseDisplayMode)
  await KeyValueStore.open()
  await optional(() => weChat.registerApp(buildSettings.weChatAppId, buildSettings.weChatUniversalLink))
  // A token of nothing but spaces counts as signed out.
  globalSettings.globalNotLoggedIn = !readToken().trim()
  loadEnvironment()
  await optional(() => shell.setBarStyle({ statusBarColor: '#00000000', darkIcons: true }))
  await optional(shell.fixTextSize)
  chooseFirstLocale()
  // The list is built once, here, so isProduction must already be set: it decides whether requests
  // are logged.
  ApiClientSettings.interceptors = [
    new HeaderInterceptor(),
    new LoginRedirectInterceptor(openLogin),
    new TokenRefreshInterceptor(openLogin, (userId, signature) => void loginChat(userId, signature)),
    ...(globalSettings.isProduction ? [] : [new DebugLogInterceptor()]),
  ]
  // Hands over a function, so the device facts are not read at this point.
  ApiClientSettings.prepare = () => optional(readDeviceFacts)
  await optional(() => initChatSdk(onKickedOffline))
  debugPrint('All services started...')
}

/** The highest refresh rate at the resolution that the screen already has. */
async function chooseDisplayMode() {
  const modes = await shell.displayModes()
  // Begins with the active mode and replaces it only by a faster one of equal size. From 1080 x
  // 2400 at 60 Hz, a mode of the same size at 120 Hz wins, while 1440 x 3200 at 144 Hz is passed
  // over.
  const best = modes.reduce(
    (best, mode) =>
      mode.width === best.width && mode.height === best.height && mode.refreshRate > best.refreshRate
        ? mode
        : best,
    await shell.activeDisplayMode(),
  )
  await shell.setDisplayMode(best)
}

/**
 * Call it after loadEnvironment, which sets the environment name that is read here.
 */
export const startCrashReports = () =>
  optional(() =>
    crash.start({
      dsn: buildSettings.crashReportDsn,
      environment: globalSettings.environmentName,
      replays: { all: 0.1, withError: 1 },
    }),
  )
