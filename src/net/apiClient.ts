import { ApiClientSettings } from './apiClientSettings'
import { ApiFailure, ApiRefusal, apiErrors, reportApiError, saysGone } from './apiErrors'
import { isOnlineNow } from './connectivity'
import { encodeJson } from '@/data/decodeJson'
import { globalSettings } from '@/data/globalSettings'
import { isJsonMap } from '@/data/json'
import { logError } from '@/data/log'
import { makeHttpClient } from './httpClient'
import { inTime } from './inTime'
import { readCache, writeCache } from './cache/responseCache'
import { requestDefaults } from './requestDefaults'
import { getStoredUserId } from '@/data/storedKeys'

/** The one client of the platform's API. It is made with the first request. */
const ApiClient = {
  get instance() {
    return (client ??= load())
  },
}
let client: ReturnType<typeof load> | undefined

async function load() {
  try {
    return makeHttpClient(await ApiClientSettings.interceptors())
  } catch {
    client = undefined
    throw new ApiFailure(apiErrors.connection)
  }
}

export interface CallOptions {
  showLoading?: boolean
  /** keep: the answer is kept for the next time; only: nothing is sent, the kept answer is given. */
  cache?: 'keep' | 'only'
  /** Sent in place of the stored token, for an account that isn't signed in yet or no longer. */
  uToken?: string
  /** Of the table or lesson that the call belongs to, in place of the last link's; null for none. */
  secretKey?: string | null
  /** For a side request that nobody waits for: a failure shows nothing. */
  quiet?: boolean
  /** Shows refusals only: the caller reports a missing or unreadable response. */
  silentWithoutResponse?: boolean
  /** Guests see what it brings as well: if the server wants to know who asks, it asks none of them to sign in. */
  openToGuests?: boolean
  signal?: AbortSignal
  /** Takes something away. What is gone already, as after a lost answer, is what was wanted. */
  removes?: boolean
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

/** Makes something of an answer's data, or throws. A record does so by itself. */
export type Reader<T> = { fromJson(json: unknown): T } | ((json: unknown) => T)
type AnyOptions = GetOptions & PostOptions & { read?: Reader<unknown> }

/** The reason to cancel a call that a newer one has overtaken: nobody needs to hear of it. */
export const overtaken = 'overtaken'

/**
 * Gives what `read` makes of the answer's data. A failure has been shown to the user when it arrives here, also
 * that of an answer that can't be read. A call that a load makes ends with that.
 */
export function apiGet<T>(path: string, options: GetOptions & { read: Reader<T> }): Promise<T>
export function apiGet(path: string, options?: GetOptions): Promise<unknown>
export function apiGet(path: string, options: AnyOptions = {}) {
  return ask('get', path, options)
}

export function apiPost<T>(path: string, options: PostOptions & { read: Reader<T> }): Promise<T>
export function apiPost(path: string, options?: PostOptions): Promise<unknown>
export function apiPost(path: string, options: AnyOptions = {}) {
  return ask('post', path, options)
}

function ask(method: 'get' | 'post', path: string, given: AnyOptions) {
  const defaults = requestDefaults()
  const options = { ...defaults, ...given }
  const answer =
    options.cache === 'only'
      ? readCache(options.cacheKey ?? path).then((data) => readAnswer(data, options))
      : requestEntry(method, path, options)
  return defaults.signal ? inTime(defaults.signal, answer) : answer
}

async function requestEntry(method: 'get' | 'post', path: string, options: AnyOptions) {
  const endLoading = options.showLoading ? ApiClientSettings.feedback.showLoading() : undefined
  const user = getStoredUserId()
  const body = await requestRunner(method, path, options).finally(endLoading)
  if (options.raw) return body

  const isGone = options.removes && saysGone(body.message)
  const { code, message, data = null } = isGone ? { code: 200, message: '', data: true } : body
  if (code === 200) {
    const answer = readAnswer(data, options)
    if (options.cache && data !== null && user === getStoredUserId())
      writeCache(JSON.stringify(data), options.cacheKey ?? path)
    return answer
  }
  const failure = new ApiRefusal({ code, message })
  const isSessionOver = (code === 401 || code === 407) && !options.uToken
  const { showToast, showErrorToast } = ApiClientSettings.feedback
  if (!isSessionOver && !isHushed(options)) (message ? showToast : showErrorToast)(failure.reason)
  throw failure
}

/** Nobody needs to hear of a side request, or of one that nobody waits for any more. */
const isHushed = ({ quiet, signal }: CallOptions) => !!quiet || signal?.reason === overtaken

function readAnswer(data: unknown, options: AnyOptions) {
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
  if (!isHushed(options) && !options.silentWithoutResponse) ApiClientSettings.feedback.showErrorToast(reason)
}

/** Sends one request and gives the body of its HTTP 200 answer. */
async function requestRunner(method: 'get' | 'post', path: string, options: AnyOptions) {
  try {
    if (!(await isOnlineNow())) throw new ApiFailure(apiErrors.offline)
    const client = await ApiClient.instance
    const answer = await client.request({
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
    if (answer.status !== 200) throw new ApiFailure({ code: answer.status, message: answer.statusText })
    if (!isJsonMap(answer.data)) throw new ApiFailure(apiErrors.unreadable)
    return answer.data
  } catch (error) {
    const failure = reportApiError(error)
    if (failure.code === apiErrors.cancelled.code) logError(`取消请求接口： ${path}`)
    showFailure(failure, options)
    throw failure
  }
}
