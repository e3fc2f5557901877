import { reportError } from '@/framework/reportError'
import { apiPost } from '@/net/apiClient'
import { watchConnectivity } from '@/net/connectivity'
import { globalSettings } from '@/data/globalSettings'
import { isJsonMap } from '@/data/json'
import { debugPrint, logError, logVerbose } from '@/data/log'
import {
  getStoredUserId,
  readStoredImUserId,
  readStoredImUserSig,
  storeImUserId,
  storeImUserSig,
} from '@/data/storedKeys'
import { chat, onChat } from '@/platform/chat'
import { addSessionListener } from '@/session/sessionListeners'
import type { Lifecycle } from '@/platform/shell'
import { clearUnsent } from './store/unsent'

const signatureExpired = [6206, 70001]
const maxRefreshes = 3

/** Reset after a failure, so that the next call tries again. */
let setUp: Promise<boolean> | undefined
let loggingIn: Promise<void> | undefined
/** Since the last successful login. */
let refreshes = 0

/** Returns false on failure. The app works without chat. */
export async function initChatSdk() {
  setUp ??= startSdk().catch((error) => {
    reportError(error)
    return false
  })
  const isReady = await setUp
  if (!isReady) setUp = undefined
  return isReady
}

async function startSdk() {
  const appId = Number(globalSettings.chatAppId || NaN)
  if (Number.isInteger(appId) && (await chat.setUp(appId, globalSettings.apiBaseUrl))) return true
  logVerbose('The chat service did not start: set IMAppID in the environment file.')
  return false
}

onChat('connecting', () => logVerbose('即时通信服务连接中'))
onChat('connected', () => logVerbose('即时通信服务连接成功'))
onChat('connectionFailed', () => logError('即时通信服务连接失败'))
onChat('signatureExpired', () => void refreshChatSignature())
onChat('kickedOffline', () => {
  logVerbose('您的账号已在其它终端登录')
  import('@/session/kickedOffline').then((session) => session.onKickedOffline()).catch(reportError)
})

onChat('groupLost', (group) => {
  import('./groups/leaveLostGroup').then(({ leaveLostGroup }) => leaveLostGroup(group)).catch(reportError)
})

addSessionListener({
  onSignIn({ imUserId, userSig }) {
    refreshes = 0
    void loginChat(imUserId ?? '', userSig ?? '')
  },
  onSignOut() {
    clearUnsent()
    chat.logout().catch(reportError)
  },
})

/** Logins run one after the other, because a late one of the previous user would replace the current one. */
export function loginChat(userId: string, signature: string): Promise<void> {
  const user = getStoredUserId()
  const login = Promise.resolve(loggingIn)
    .then(() => (isSessionOf(user) ? logIn(userId, signature, user) : undefined))
    .catch(reportError)
    .finally(() => {
      if (loggingIn === login) loggingIn = undefined
    }) as Promise<void>
  return (loggingIn = login)
}

const isSessionOf = (user: string) => !globalSettings.globalNotLoggedIn && user === getStoredUserId()

async function logIn(userId: string, signature: string, user: string) {
  // The store sends the last run's messages on 'connected', so it has to be loaded before the login.
  const [isReady] = await Promise.all([initChatSdk(), import('./store/chatStore')])
  if (!isReady) return
  const { code, desc } = await chat.login(userId, signature)
  debugPrint(`IM登录结果：${code}`)
  if (code === 0) {
    refreshes = 0
    // The user has signed out meanwhile.
    if (!isSessionOf(user)) await chat.logout()
  }
  if (!signatureExpired.includes(code)) return
  debugPrint(`登录时票据过期${desc}`)
  void refreshChatSignature()
}

const fetchChatSignature = () => apiPost('/v1/openim/user/getUserSig', { data: {} })

async function refreshChatSignature() {
  if (globalSettings.globalNotLoggedIn || refreshes >= maxRefreshes) return
  refreshes++
  const user = getStoredUserId()
  const response = await fetchChatSignature().catch(() => null)
  if (!isSessionOf(user) || !isJsonMap(response)) return
  const { userSig, imUserId } = response
  if (typeof userSig !== 'string' || typeof imUserId !== 'string') return
  storeImUserSig(userSig)
  storeImUserId(imUserId)
  void loginChat(imUserId, userSig)
}

/** Logs in with the stored signature, if necessary. Guests have none, and never load the large SDK. */
export async function autoLoginChat() {
  if (loggingIn) return loggingIn
  const signature = readStoredImUserSig()
  if (signature && !(await chat.getLoggedInUser()))
    await (loggingIn ?? loginChat(readStoredImUserId(), signature))
}

async function retryLogin() {
  await loggingIn
  await autoLoginChat()
}
watchConnectivity((online) => online && retryLogin().catch(reportError))

export async function onAppLifecycleForChat(state: Lifecycle) {
  debugPrint(`--${state}`)
  if (state === 'resumed') await retryLogin()
}
