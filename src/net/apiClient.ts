import { network } from '@/platform/network'
import { ApiClientSettings } from './apiClientSettings'
import { ApiFailure, ApiRefusal, apiErrors, reportApiError } from './apiErrors'
import { isOnline } from './connectivity'
import { globalSettings } from '@/data/globalSettings'
import { isJsonMap } from '@/data/json'
import { logError } from '@/data/log'
import { hideLoading, showErrorToast, showLoading, showToast } from './overlay'
import { readCache, writeCache } from './cache/responseCache'
import { getStoredUserId } from '@/data/storedKeys'

/** The one client of the platform's API. Its code is loaded with the first request. */
export const ApiClient = {
  get instance() {
    return (client ??= load())
  },
}
let client: ReturnType<typeof load> | undefined

async function load() {
  try {
    const [{ makeHttpClient }, interceptors] = await Promise.all([
      import('./httpClient'),
      ApiClientSettings.interceptors(),
    ])
    return makeHttpClient(interceptors)
  } catch {
    client = undefined
    throw new ApiFailure(apiErrors.connection)
  }
}

interface CallOptions {
  showLoading?: boolean
  /** true: answered from the cache alone; false: sent, and the answer kept for the next time. */
  cacheMode?: boolean
  signal?: AbortSignal
  /** Sent in place of the stored token, for an account that isn't signed in yet or no longer. */
  uToken?: string
  quiet?: boolean
}
interface GetOptions extends CallOptions {
  params?: Record<string, unknown>
}
interface PostOptions extends CallOptions {
  data?: unknown
  /** The path, unless one path has several answers to keep. */
  cacheKey?: string
  /** Gives the whole answer body, whatever its code. */
  raw?: boolean
}

/** The reason to cancel a call that a newer one has overtaken: nobody needs to hear of it. */
export const overtaken = 'overtaken'

/** Gives the answer's data. A failure has been shown to the user when it arrives here. */
export const apiGet = (path: string, options: GetOptions = {}): Promise<unknown> =>
  options.cacheMode ? readCache(path) : requestEntry('get', path, options)

export const apiPost = (path: string, options: PostOptions = {}): Promise<unknown> =>
  options.cacheMode ? readCache(options.cacheKey ?? path) : requestEntry('post', path, options)

async function requestEntry(method: 'get' | 'post', path: string, options: GetOptions & PostOptions) {
  if (options.showLoading) showLoading(null)
  const user = getStoredUserId()
  const body = await requestRunner(method, path, options).finally(() => {
    if (options.showLoading) hideLoading()
  })
  if (options.raw) return body

  const { code, message, data = null } = body
  if (code === 200) {
    if (options.cacheMode === false && data !== null && user === getStoredUserId())
      writeCache(JSON.stringify(data), options.cacheKey ?? path)
    return data
  }
  const failure = new ApiRefusal({ code, message })
  const isSessionOver = (code === 401 || code === 407) && !options.uToken
  if (!isSessionOver && !options.quiet) (message ? showToast : showErrorToast)(failure.reason)
  throw failure
}

/** Sends one request and gives the body of its HTTP 200 answer. */
async function requestRunner(method: 'get' | 'post', path: string, options: GetOptions & PostOptions) {
  try {
    if (!isOnline(await network.connections())) throw new ApiFailure(apiErrors.offline)
    const client = await ApiClient.instance
    const answer = await client.request({
      method,
      url: path,
      baseURL: globalSettings.apiBaseUrl,
      params: options.params,
      data: options.data === undefined ? undefined : JSON.stringify(options.data),
      signal: options.signal,
      quiet: options.quiet,
      headers: options.uToken ? { uToken: options.uToken } : {},
    })
    if (answer.status !== 200) throw new ApiFailure({ code: answer.status, message: answer.statusText })
    if (!isJsonMap(answer.data)) throw new ApiFailure(apiErrors.unreadable)
    return answer.data
  } catch (error) {
    const failure = reportApiError(error)
    if (failure.code === apiErrors.cancelled.code) logError(`取消请求接口： ${path}`)
    if (!options.quiet && options.signal?.reason !== overtaken) showErrorToast(failure.reason)
    throw failure
  }
}
