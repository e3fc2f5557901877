import { reportError } from '@/framework/reportError'
import { apiPost } from '@/net/apiClient'
import { globalSettings } from '@/data/globalSettings'
import { isJsonMap } from '@/data/json'
import { debugPrint, logError, logVerbose } from '@/data/log'
import { showToast } from '@/net/overlay'
import {
  getStoredUserId,
  readStoredImUserId,
  readStoredImUserSig,
  storeImUserId,
  storeImUserSig,
} from '@/data/storedKeys'
import { chat, type ChatEvent, type ChatReport } from '@/platform/chat'
import { goWithSession } from '@/session/companions'
import { device } from '@/platform/device'
import type { Lifecycle } from '@/platform/shell'

const signatureExpired = [6206, 70001]
const maxRefreshes = 3

/** The set-up that has worked or is running; a failed one is tried again. */
let setUp: Promise<boolean> | undefined
let isLoggingIn = false
/** Signature refreshes since the last login that worked. */
let refreshes = 0

/** Sets the chat service up, once in a run; the app works without it. */
export async function initChatSdk() {
  setUp ??= startSdk().catch((error) => {
    reportError(error)
    return false
  })
  if (!(await setUp)) setUp = undefined
}

let stopListening = () => {}

async function startSdk() {
  await device.packageInfo()
  // The listeners of an earlier set-up, which must have failed, hear nothing more.
  stopListening()
  const stops = [chat.onEvent((event) => onChatEvent[event]()), chat.onReport(onChatKitCallback)]
  stopListening = () => stops.forEach((stop) => stop())
  const appId = Number(globalSettings.chatAppId || NaN)
  if (!Number.isInteger(appId) || !(await chat.setUp(appId))) {
    logVerbose('The chat service did not start: set IMAppID in the environment file.')
    return false
  }
  await chat.setTheme({ primaryColor: '#00449E', lightPrimaryColor: '#3371CD', inputFillColor: '#EDEDED' })
  return true
}

const onChatEvent: Record<ChatEvent, () => void> = {
  connecting: () => logVerbose('即时通信服务连接中'),
  connected: () => logVerbose('即时通信服务连接成功'),
  connectionFailed: () => logError('即时通信服务连接失败'),
  kickedOffline() {
    logVerbose('您的账号已在其它终端登录')
    import('@/session/kickedOffline').then((session) => session.onKickedOffline()).catch(reportError)
  },
  signatureExpired: () => void refreshChatSignature(),
}

function onChatKitCallback({ kind, code, text, suggestion }: ChatReport) {
  if (kind === 'information') return suggestion && showToast(suggestion)
  if (kind !== 'apiError') return debugPrint(text)
  debugPrint(`chat error: ${text}, Code: ${code}`)
  if (code === 20008 && text.includes('not support @all')) debugPrint('当前群组不支持@全体成员')
  else if (code !== -8 && code !== -2) debugPrint(suggestion || text || String(code))
}

/** Signs in to chat with the credentials of a new session. */
function startChat(userId: string, signature: string) {
  refreshes = 0
  return loginChat(userId, signature)
}

goWithSession({
  onSignIn: ({ imUserId, userSig }) => void startChat(imUserId ?? '', userSig ?? ''),
  onSignOut: () => void chat.logout().catch(reportError),
})

/** Nobody waits for it; the app works without chat. */
export async function loginChat(userId: string, signature: string) {
  isLoggingIn = true
  const answer = await chat.login(userId, signature).catch(reportError)
  isLoggingIn = false
  if (!answer) return
  const { code, desc } = answer
  debugPrint(`IM登录结果：${code}`)
  if (code === 0) refreshes = 0
  if (!signatureExpired.includes(code)) return
  debugPrint(`登录时票据过期${desc}`)
  void refreshChatSignature()
}

const fetchChatSignature = () => apiPost('/v1/openim/user/getUserSig', { data: {} })

/** Asks for a new signature and signs in with it. Gives up after a few in a row that don't work. */
async function refreshChatSignature() {
  if (globalSettings.globalNotLoggedIn || refreshes >= maxRefreshes) return
  refreshes++
  const user = getStoredUserId()
  const answer = await fetchChatSignature().catch(() => null)
  const isSameSession = !globalSettings.globalNotLoggedIn && user === getStoredUserId()
  if (!isSameSession || !isJsonMap(answer)) return
  const { userSig, imUserId } = answer
  if (typeof userSig !== 'string' || typeof imUserId !== 'string') return
  storeImUserSig(userSig)
  storeImUserId(imUserId)
  void loginChat(imUserId, userSig)
}

/** Signs in to chat with what an earlier run has stored. */
export async function autoLoginChat() {
  await initChatSdk()
  if (isLoggingIn || (await chat.getLoggedInUser())) return
  const signature = readStoredImUserSig()
  if (signature && !isLoggingIn) void loginChat(readStoredImUserId(), signature)
}

/** Tells the chat service whether the app is in front, and the unread count that it left with. */
export async function onAppLifecycleForChat(state: Lifecycle) {
  debugPrint(`--${state}`)
  const unread = await chat.getTotalUnreadCount()
  if (state === 'resumed') {
    await reinitChatIfSignedOut()
    await chat.reportForeground()
  } else {
    await chat.reportBackground(unread.code === 0 ? (unread.data ?? 0) : 0)
  }
}

async function reinitChatIfSignedOut() {
  if (!(await chat.getLoggedInUser())) await initChatSdk()
}
