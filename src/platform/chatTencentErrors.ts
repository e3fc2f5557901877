import { isConnected } from './chat'
import { isOffline } from './chatRecords'

export const noNetwork = { code: 2801, message: '网络异常，请检查网络' }

/** The service describes its errors in English, if at all. */
const texts: Record<number, string> = {
  2351: '视频太大，无法发送',
  2402: '文件太大，无法发送',
  10007: '没有权限进行此操作',
  10010: '群聊已不存在',
  10014: '群聊人数已满',
  10017: '你已被禁言',
  10031: '超过时限，无法撤回',
  20007: '对方拒收了你的消息',
  20012: '你已被禁言',
  20016: '超过时限，无法撤回',
  80001: '内容包含敏感信息，发送失败',
}

export function errorText(code: number, message: string) {
  if (isOffline(code)) return noNetwork.message
  // Custom rules of the app's operator come with a text for users.
  const isForUsers = /\p{Script=Han}/u.test(message)
  return texts[code] ?? (isForUsers ? message : `操作失败（${code}）`)
}

/** The SDK reports these without a network too, but also when the service refuses the file. */
const uploadFailures = [2041, 2300, 2350, 2400]
/** A file counts as refused after as many failures while the chat was connected. */
const maxFailures = 3
const failures = new WeakMap<object, number>()

export function sendError(error: { code: number }, message: object) {
  if (!uploadFailures.includes(error.code)) return error
  if (!isConnected) return noNetwork
  const count = (failures.get(message) ?? 0) + 1
  failures.set(message, count)
  return count < maxFailures ? noNetwork : error
}
