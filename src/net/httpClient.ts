import axios, {
  AxiosError,
  type AxiosInstance,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios'
import { phoneHttp } from '@/platform/http'
import { decodeJson } from '@/data/decodeJson'

declare module 'axios' {
  interface AxiosRequestConfig {
    /** A side request that nobody waits for: it shows nothing, opens no login page and renews no token. */
    quiet?: boolean
    /** Of the table or lesson that it belongs to, whatever link the app has followed since; null for none. */
    secretKey?: string | null
    /** Who was signed in when it was sent, or the token of its own that it carries. */
    user?: string
  }
}

/** Stands in the way of every request, answer or transport error of the client. */
export interface Interceptor {
  onRequest?(request: InternalAxiosRequestConfig): InternalAxiosRequestConfig
  onAnswer?(answer: AxiosResponse): AxiosResponse | Promise<AxiosResponse>
  onError?(error: unknown): void
}

const timeouts = { connect: 15_000, receive: 30_000, send: 10_000 }

/** Bodies go out as the JSON texts that they are given as. Every HTTP status is an answer. */
export function makeHttpClient(interceptors: Interceptor[]): AxiosInstance {
  const client = axios.create({
    timeout: timeouts.receive,
    headers: {
      Accept: 'application/json,*/*',
      'Content-Type': 'application/json',
      platform: 'android',
    },
    validateStatus: () => true,
    transformRequest: (body) => body,
    transformResponse: decodeBody,
    ...(phoneHttp && { adapter: askPhone }),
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

/** A client for other servers: it sends nothing of the app and gives the body as text. */
export const plainHttpClient = () =>
  axios.create({
    timeout: timeouts.receive,
    responseType: 'text',
    transformResponse: [],
    ...(phoneHttp && { adapter: askPhone }),
  })

async function askPhone(config: InternalAxiosRequestConfig): Promise<AxiosResponse> {
  const cancelled = new Promise<never>((_, reject) => {
    const cancel = () => reject(new AxiosError('canceled', AxiosError.ERR_CANCELED, config))
    config.signal?.addEventListener?.('abort', cancel)
  })
  const answer = phoneHttp!.request({
    method: (config.method ?? 'get').toUpperCase(),
    address: axios.getUri(config),
    headers: config.headers.toJSON() as Record<string, string>,
    body: config.data,
    timeouts,
  })
  const { text, ...rest } = await Promise.race([answer, cancelled])
  return { ...rest, data: text, config }
}
