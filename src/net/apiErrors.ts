import { logError } from '@/data/log'

interface ApiError {
  code: number
  message: string
}

/** Failures without a readable response. */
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

/** Only the phone's client reports connect and send timeouts. */
const byTransportCode: Record<string, ApiError> = {
  CONNECT_TIMEOUT: apiErrors.connectTimeout,
  SEND_TIMEOUT: apiErrors.sendTimeout,
  ETIMEDOUT: apiErrors.receiveTimeout,
  ERR_NETWORK: apiErrors.connection,
  ERR_CANCELED: apiErrors.cancelled,
}

/** The API client has already shown it to the user. */
export class ApiFailure extends Error {
  readonly code: unknown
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

export const saysGone = (message: unknown) => /不存在|已删除/.test(String(message))

/** The server has refused the request. After any other failure it may have done what was asked. */
export class ApiRefusal extends ApiFailure {
  get isGone() {
    return saysGone(this.reason)
  }
}

const wasNeverSent = ({ code }: ApiFailure) =>
  code === apiErrors.offline.code || code === apiErrors.connectTimeout.code

export const mayHaveArrived = (error: unknown) =>
  error instanceof ApiFailure && !(error instanceof ApiRefusal) && !wasNeverSent(error)

export const isUnreachable = (error: unknown) =>
  error instanceof ApiFailure && (wasNeverSent(error) || error.code === apiErrors.connection.code)

export function reportApiError(error: unknown): ApiFailure {
  const transportCode = (error as { code?: string } | null)?.code ?? ''
  const failure =
    error instanceof ApiFailure ? error : new ApiFailure(byTransportCode[transportCode] ?? apiErrors.unknown)
  logError(`接口请求异常： code: ${failure.code}, message: ${failure.reason}`)
  return failure
}
