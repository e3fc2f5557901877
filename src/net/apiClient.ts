import { ApiClientSettings } from './apiClientSettings'
import { ApiFailure, ApiRefusal, apiErrors, reportApiError, saysGone } from './apiErrors'
import { isOnlineNow } from './connectivity'
import { encodeJson } from '@/data/decodeJson'
import { globalSettings } from '@/data/globalSettings'
import { isJsonMap, type JsonMap } from '@/data/json'
import { logError } from '@/data/log'
import { makeHttpClient, type HttpClient } from './httpClient'
import { unlessAborted } from './aborting'
import { readCache, writeCache } from './cache/responseCache'
import { requestDefaults } from './requestDefaults'
import { getStoredUserId } from '@/data/storedKeys'

let httpClient: Promise<HttpClient> | undefined

async function createHttpClient() {
  try {
    return makeHttpClient(await ApiClientSettings.interceptors())
  } catch {
    httpClient = undefined
    throw new ApiFailure(apiErrors.connection)
  }
}

export interface CallOptions {
  showLoading?: boolean
  /** keep: stores the response. only: sends nothing and returns the stored response. */
  cache?: 'keep' | 'only'
  /** Replaces the stored token, for an account that isn't signed in. */
  uToken?: string
  /** Key of the table or lesson that the request belongs to. Default: the last link's. Null sends none. */
  secretKey?: string | null
  /** Shows no failure and opens no login page. */
  quiet?: boolean
  /** Shows only refusals. The caller reports other failures. */
  silentWithoutResponse?: boolean
  openToGuests?: boolean
  signal?: AbortSignal
  /** The server can process it twice without harm, so it is sent once more if the connection breaks. */
  repeatable?: boolean
  /** Deletions are `repeatable`, so "doesn't exist" counts as success. */
  removes?: boolean
}
interface GetOptions extends CallOptions {
  params?: Record<string, unknown>
}
interface PostOptions extends CallOptions {
  data?: unknown
  cacheKey?: string
  /** Returns the whole body, whatever its code. */
  raw?: boolean
}

export type Reader<T> = { fromJson(json: unknown): T } | ((json: unknown) => T)
type AnyOptions = GetOptions & PostOptions & { read?: Reader<unknown> }

/** Abort reason of requests that a newer one has replaced. They show no failure. */
export const overtaken = 'overtaken'

/** Returns the data of the response, read by `read`. Shows failures to the user before it throws. */
export function apiGet<T>(path: string, options: GetOptions & { read: Reader<T> }): Promise<T>
export function apiGet(path: string, options?: GetOptions): Promise<unknown>
export function apiGet(path: string, options: AnyOptions = {}) {
  return call('get', path, options)
}

export function apiPost<T>(path: string, options: PostOptions & { read: Reader<T> }): Promise<T>
export function apiPost(path: string, options?: PostOptions): Promise<unknown>
export function apiPost(path: string, options: AnyOptions = {}) {
  return call('post', path, options)
}

function call(method: 'get' | 'post', path: string, given: AnyOptions) {
  const defaults = requestDefaults()
  const options = { ...defaults, ...given }
  const response =
    options.cache === 'only'
      ? readCache(options.cacheKey ?? path).then((data) => readResponse(data, options))
      : requestData(method, path, options)
  return defaults.signal ? unlessAborted(defaults.signal, response) : response
}

async function requestData(method: 'get' | 'post', path: string, options: AnyOptions) {
  const endLoading = options.showLoading ? ApiClientSettings.feedback.showLoading() : undefined
  const user = getStoredUserId()
  const body = await requestBody(method, path, options).finally(endLoading)
  if (options.raw) return body

  const isGone = options.removes && saysGone(body.message)
  const { code, message, data = null } = isGone ? { code: 200, message: '', data: true } : body
  if (code === 200) {
    const response = readResponse(data, options)
    if (options.cache && data !== null && user === getStoredUserId())
      writeCache(JSON.stringify(data), options.cacheKey ?? path)
    return response
  }
  const failure = new ApiRefusal({ code, message })
  const isSessionOver = (code === 401 || code === 407) && !options.uToken
  const { showToast, showErrorToast } = ApiClientSettings.feedback
  if (!isSessionOver && !isSilent(options)) (message ? showToast : showErrorToast)(failure.reason)
  throw failure
}

const isSilent = ({ quiet, signal }: CallOptions) => !!quiet || signal?.reason === overtaken

function readResponse(data: unknown, options: AnyOptions) {
  const { read } = options
  if (!read) return data
  try {
    return typeof read === 'function' ? read(data) : read.fromJson(data)
  } catch (cause) {
    const failure = new ApiFailure(apiErrors.unreadable, cause)
    showFailure(failure, options)
    throw failure
  }
}

function showFailure({ reason }: ApiFailure, options: AnyOptions) {
  if (!isSilent(options) && !options.silentWithoutResponse) ApiClientSettings.feedback.showErrorToast(reason)
}

/** In milliseconds. A phone that changes from Wi-Fi to the mobile network is offline for a moment. */
const networkChange = 1000

async function requestBody(
  method: 'get' | 'post',
  path: string,
  options: AnyOptions,
  isRepeatable = options.repeatable || options.removes,
): Promise<JsonMap> {
  const user = getStoredUserId()
  try {
    if (!(await isOnlineNow())) throw new ApiFailure(apiErrors.offline)
    const client = await (httpClient ??= createHttpClient())
    const response = await client.request({
      method,
      url: path,
      baseURL: globalSettings.apiBaseUrl,
      params: options.params,
      data: options.data === undefined ? undefined : encodeJson(options.data),
      signal: options.signal,
      quiet: options.quiet || (options.openToGuests && globalSettings.globalNotLoggedIn),
      secretKey: options.secretKey,
      headers: options.uToken ? { uToken: options.uToken } : {},
    })
    if (response.status !== 200) throw new ApiFailure({ code: response.status, message: response.statusText })
    if (!isJsonMap(response.data)) throw new ApiFailure(apiErrors.unreadable)
    return response.data
  } catch (error) {
    const failure = reportApiError(error)
    if (isRepeatable && failure.code === apiErrors.connection.code) {
      await new Promise((resolve) => setTimeout(resolve, networkChange))
      if (!options.signal?.aborted && getStoredUserId() === user)
        return requestBody(method, path, options, false)
    }
    if (failure.code === apiErrors.cancelled.code) logError(`取消请求接口： ${path}`)
    showFailure(failure, options)
    throw failure
  }
}
