import { decodeJson } from '@/data/decodeJson'
import { phoneHttp } from '@/platform/http'
import { readServerClock } from './serverClock'

export interface ApiRequest {
  method: 'get' | 'post'
  url: string
  baseURL?: string
  params?: Record<string, unknown>
  /** The body, as the text that goes out. */
  data?: string
  headers: Headers
  signal?: AbortSignal
  /** A side request that nobody waits for: it shows nothing and opens no login page. */
  quiet?: boolean
  /** Of the table or lesson that it belongs to, whatever link the app has followed since; null for none. */
  secretKey?: string | null
  /** Who was signed in when it was sent, or the token of its own that it carries. */
  user?: string
}

/** Of any HTTP status. */
export interface ApiAnswer {
  status: number
  statusText: string
  /** What the body's JSON says; nothing, where it is none. */
  data: unknown
  config: ApiRequest
}

/** Stands in the way of every request, answer or transport error of the client. */
export interface Interceptor {
  onRequest?(request: ApiRequest): void
  onAnswer?(answer: ApiAnswer): ApiAnswer | Promise<ApiAnswer>
  onError?(error: unknown): void
}

/** No answer has come. */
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
  request(given: Omit<ApiRequest, 'headers'> & { headers?: HeadersInit }): Promise<ApiAnswer> {
    const headers = new Headers(usualHeaders)
    new Headers(given.headers).forEach((value, name) => headers.set(name, value))
    const request = { ...given, headers }
    interceptors.forEach((interceptor) => interceptor.onRequest?.(request))
    return interceptors.reduce(
      (answer, interceptor) =>
        answer.then(
          (answer) => interceptor.onAnswer?.(answer) ?? answer,
          (error) => {
            interceptor.onError?.(error)
            throw error
          },
        ),
      send(request),
    )
  },
})

async function send(request: ApiRequest): Promise<ApiAnswer> {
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

/** The text behind another server's address. The request carries nothing of the app. */
export const fetchText = async (url: string, params: Record<string, string>) =>
  (await transport({ method: 'get', url, params, headers: new Headers() })).text

/** The address with its query, from which missing values are left out. */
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
  // The phone keeps its times itself.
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
    const answer = await fetch(addressOf(request), { method: method.toUpperCase(), headers, body, signal })
    const { status, statusText } = answer
    return { status, statusText, date: answer.headers.get('date'), text: await answer.text() }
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
  const { headers, ...answer } = await phoneHttp!.request(asked, signal)
  return { ...answer, date: headers.date }
}
