import type { AxiosError } from 'axios'
import { logError } from './log'

export interface ApiError {
  code: number
  message: string
}

const messages: Record<number, string> = {
  1000: '网络异常，请检查你的网络！',
  1001: '数据解析错误！',
  1002: '网络异常，请检查你的网络！',
  1003: '网络异常，请检查你的网络！',
  1004: '连接超时！',
  1005: '请求超时！',
  1006: '响应超时！',
  1007: '取消请求',
  9999: '未知异常',
}

export const apiErrors: Record<number, ApiError> = Object.fromEntries(
  Object.entries(messages).map(([code, message]) => [code, { code: Number(code), message }]),
)

/** The browser doesn't tell the phases of a request apart, so every timeout is one of the answer. */
const codes: Record<string, number> = {
  ETIMEDOUT: 1006,
  ECONNABORTED: 1006,
  ERR_NETWORK: 1003,
  ERR_CANCELED: 1007,
}

/** The row of the error table for what went wrong while a request was on its way. */
export const apiErrorFor = (error: unknown): ApiError =>
  apiErrors[codes[(error as AxiosError | null)?.code ?? ''] ?? 9999]

export const isApiError = (error: unknown): error is ApiError =>
  typeof (error as ApiError | null)?.code === 'number'

/** A failed call. The user has already seen why, so a caller need not show it again. */
export class ApiFailure extends Error {
  constructor(
    readonly code: unknown,
    readonly reason: string,
  ) {
    super(`Error occurred: ${reason}`)
  }

  override toString() {
    return this.message
  }
}

/** Logs why a request got no answer that could be read, in words for the user. */
export function reportApiError(code: number, message: string): ApiFailure {
  const reason = message || apiErrors[9999].message
  logError(`接口请求异常： code: ${code}, message: ${reason}`)
  return new ApiFailure(code, reason)
}
