import { logError } from '@/data/log'

interface ApiError {
  code: number
  message: string
}

/** What can go wrong before an answer can be judged by its body. */
export const apiErrors = {
  offline: { code: 1000, message: '网络异常，请检查你的网络！' },
  unreadable: { code: 1001, message: '数据解析错误！' },
  connection: { code: 1003, message: '网络异常，请检查你的网络！' },
  connectTimeout: { code: 1004, message: '连接超时！' },
  sendTimeout: { code: 1005, message: '请求超时！' },
  receiveTimeout: { code: 1006, message: '响应超时！' },
  cancelled: { code: 1007, message: '取消请求' },
  unknown: { code: 9999, message: '未知异常' },
} satisfies Record<string, ApiError>

/** Only a phone tells the phases of a request apart: a browser's timeouts are all of the answer. */
const byTransportCode: Record<string, ApiError> = {
  CONNECT_TIMEOUT: apiErrors.connectTimeout,
  SEND_TIMEOUT: apiErrors.sendTimeout,
  ETIMEDOUT: apiErrors.receiveTimeout,
  ERR_NETWORK: apiErrors.connection,
  ERR_CANCELED: apiErrors.cancelled,
}

/** A failed call. The user has already seen why, so a caller need not show it again. */
export class ApiFailure extends Error {
  readonly code: unknown
  /** The message without the words before it. */
  readonly reason: string

  constructor({ code, message }: { code: unknown; message: unknown }, cause?: unknown) {
    const reason = typeof message === 'string' && message ? message : apiErrors.unknown.message
    super(`Error occurred: ${reason}`, { cause })
    this.code = code
    this.reason = reason
  }

  override toString() {
    return this.message
  }
}

/** Whether the server says that what it was asked about has been removed. */
export const saysGone = (message: unknown) => /不存在|已删除/.test(String(message))

/** The server has answered, and won't do it. After any other failure nobody knows whether it has. */
export class ApiRefusal extends ApiFailure {
  get isGone() {
    return saysGone(this.reason)
  }
}

const wasNeverSent = ({ code }: ApiFailure) =>
  code === apiErrors.offline.code || code === apiErrors.connectTimeout.code

/** Whether the server may have done what was asked, although no response says so. */
export const mayHaveArrived = (error: unknown) =>
  error instanceof ApiFailure && !(error instanceof ApiRefusal) && !wasNeverSent(error)

/** Whether there is no way to the server at the moment. */
export const isUnreachable = (error: unknown) =>
  error instanceof ApiFailure && (wasNeverSent(error) || error.code === apiErrors.connection.code)

/** Logs why a request got no answer that could be read, in words for the user. */
export function reportApiError(error: unknown): ApiFailure {
  const transportCode = (error as { code?: string } | null)?.code ?? ''
  const failure =
    error instanceof ApiFailure ? error : new ApiFailure(byTransportCode[transportCode] ?? apiErrors.unknown)
  logError(`接口请求异常： code: ${failure.code}, message: ${failure.reason}`)
  return failure
}
