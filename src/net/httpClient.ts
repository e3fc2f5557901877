import axios, { type AxiosInstance, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios'
import { appVersionText } from './globalSettings'
import { decodeJson } from './json'

declare module 'axios' {
  interface AxiosRequestConfig {
    /** A side request that nobody waits for: it shows nothing, opens no login page and renews no token. */
    quiet?: boolean
  }
}

/** Stands in the way of every request, answer or transport error of the client. */
export interface Interceptor {
  onRequest?(request: InternalAxiosRequestConfig): InternalAxiosRequestConfig
  onAnswer?(answer: AxiosResponse): AxiosResponse | Promise<AxiosResponse>
  onError?(error: unknown): void
}

const timeout = 30_000

/** Every HTTP status is an answer, judged by whoever made the call. */
export function makeHttpClient(interceptors: Interceptor[]): AxiosInstance {
  const appVersion = appVersionText()
  const client = axios.create({
    timeout,
    headers: {
      Accept: 'application/json,*/*',
      'Content-Type': 'application/json',
      platform: 'android',
      ...(appVersion && { appVersion }),
    },
    validateStatus: () => true,
    transformResponse: decodeBody,
  })
  for (const interceptor of interceptors) {
    if (interceptor.onRequest) client.interceptors.request.use(interceptor.onRequest.bind(interceptor))
    client.interceptors.response.use(interceptor.onAnswer?.bind(interceptor), (error) => {
      interceptor.onError?.(error)
      throw error
    })
  }
  return client
}

/** A body that is no JSON arrives as nothing. */
function decodeBody(body: unknown) {
  try {
    return decodeJson(String(body))
  } catch {
    return undefined
  }
}
