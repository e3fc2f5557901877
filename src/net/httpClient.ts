import { decodeJson } from '@/data/decodeJson'
import { phoneHttp } from '@/platform/http'
import { readServerClock } from './serverClock'

export interface ApiRequest {
  method: 'get' | 'post'
  url: string
  baseURL?: string
  params?: Record<string, unknown>
  data?: string
  headers: Headers
  signal?: AbortSignal
  quiet?: boolean
  secretKey?: string | null
  /** The user when the request was sent, or the request's own token. */
  user?: string
}

export interface ApiResponse {
  status: number
  statusText: string
  /** Undefined if the body isn't JSON. */
  data: unknown
  config: ApiRequest
}

export interface Interceptor {
  onRequest?(request: ApiRequest): void
  onResponse?(response: ApiResponse): ApiResponse | Promise<ApiResponse>
  onError?(error: unknown): void
}

class TransportError extends Error {
  constructor(readonly code: 'ETIMEDOUT' | 'ERR_NETWORK' | 'ERR_CANCELED') {
    super(code)
  }
}

const timeouts = { connect: 15_000, receive: 30_000, send: 10_000 }

const usualHeaders = {
  Accept: 'application/json,*/*',
  'Content-Type': 'application/json',
  platform: 'android',
}

export type HttpClient = ReturnType<typeof makeHttpClient>

export const makeHttpClient = (interceptors: Interceptor[]) => ({
  request(given: Omit<ApiRequest, 'headers'> & { headers?: HeadersInit }): Promise<ApiResponse> {
    const headers = new Headers(usualHeaders)
    new Headers(given.headers).forEach((value, name) => headers.set(name, value))
    const request = { ...given, headers }
    interceptors.forEach((interceptor) => interceptor.onRequest?.(request))
    return interceptors.reduce(
      (response, interceptor) =>
        response.then(
          (response) => interceptor.onResponse?.(response) ?? response,
          (error) => {
            interceptor.onError?.(error)
            throw error
          },
        ),
      send(request),
    )
  },
})

async function send(request: ApiRequest): Promise<ApiResponse> {
  const { text, status, statusText, date } = await transport(request)
  readServerClock(date)
  return { status, statusText, data: decodeBody(text), config: request }
}

function decodeBody(text: string) {
  try {
    return decodeJson(text)
  } catch {
    return undefined
  }
}

/** Fetches a text from another server, without the app's headers. */
export const fetchText = async (url: string, params: Record<string, string>) =>
  (await transport({ method: 'get', url, params, headers: new Headers() })).text

function addressOf({ url, baseURL, params = {} }: ApiRequest) {
  const isWhole = /^([a-z]+:)?\/\//i.test(url)
  const address = baseURL && !isWhole ? `${baseURL.replace(/\/+$/, '')}/${url.replace(/^\/+/, '')}` : url
  const given = Object.entries(params).flatMap(([key, value]) =>
    value == null ? [] : [[key, String(value)]],
  )
  const query = new URLSearchParams(given).toString()
  return query ? `${address}${address.includes('?') ? '&' : '?'}${query}` : address
}

async function transport(request: ApiRequest) {
  const { signal } = request
  const ending = new AbortController()
  const end = () => ending.abort()
  const ended = new Promise<never>((_, reject) =>
    ending.signal.addEventListener('abort', () =>
      reject(new TransportError(signal?.aborted ? 'ERR_CANCELED' : 'ETIMEDOUT')),
    ),
  )
  signal?.addEventListener('abort', end)
  // The phone's client has timeouts of its own.
  const timeout = phoneHttp ? undefined : setTimeout(end, timeouts.receive)
  if (signal?.aborted) end()
  try {
    return await Promise.race([ended, (phoneHttp ? askPhone : askBrowser)(request, ending.signal)])
  } finally {
    clearTimeout(timeout)
    signal?.removeEventListener('abort', end)
  }
}

async function askBrowser(request: ApiRequest, signal: AbortSignal) {
  try {
    const { method, headers, data: body } = request
    const response = await fetch(addressOf(request), { method: method.toUpperCase(), headers, body, signal })
    const { status, statusText } = response
    return { status, statusText, date: response.headers.get('date'), text: await response.text() }
  } catch {
    throw new TransportError('ERR_NETWORK')
  }
}

async function askPhone(request: ApiRequest, signal: AbortSignal) {
  const asked = {
    method: request.method.toUpperCase(),
    address: addressOf(request),
    headers: Object.fromEntries(request.headers),
    body: request.data,
    timeouts,
  }
  const { headers, ...response } = await phoneHttp!.request(asked, signal)
  return { ...response, date: headers.date }
}
