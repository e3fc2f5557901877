import { globalSettings } from '@/data/globalSettings'
import { ApiFailure, apiErrors } from './apiErrors'
import { withValues } from './headers'
import {
  makeHttpClient,
  type ApiResponse,
  type ApiRequest,
  type HttpClient,
  type Interceptor,
} from './httpClient'
import { isJsonMap, type JsonMap } from '@/data/json'
import { logError, logVerbose } from '@/data/log'
import {
  getStoredUserId,
  readLastCity,
  readRefreshToken,
  readToken,
  storeCredentials,
  type Credentials,
} from '@/data/storedKeys'

const identity = () =>
  withValues({
    uToken: readToken(),
    deviceId: globalSettings.deviceId,
    appVersion: globalSettings.packageInfo?.version,
    cityCode: readLastCity()?.cityCode,
  })

const setHeaders = ({ headers }: ApiRequest, values: Record<string, string>) =>
  Object.entries(values).forEach(([name, value]) => headers.set(name, value))

/** Only the platform's own hosts get the user's credentials. */
function isOwnHost(request: ApiRequest) {
  const origin = (address = '', base?: string) => new URL(address, new URL(base ?? '', pageAddress)).origin
  const target = origin(request.url, request.baseURL)
  return [globalSettings.apiBaseUrl, globalSettings.maintenanceBaseUrl]
    .filter(Boolean)
    .some((own) => origin(own) === target)
}
const pageAddress = globalThis.location?.href ?? 'http://localhost'

export class HeaderInterceptor implements Interceptor {
  onRequest(request: ApiRequest) {
    if (!isOwnHost(request)) return
    const own = request.headers.get('uToken')
    request.user = own ?? getStoredUserId()
    const { secretKey = globalSettings.linkSecretKey } = request
    const headers = { ...identity(), ...withValues({ secretKey }) }
    if (own || request.url === '/v2/user/mobileCode/login') delete headers.uToken
    setHeaders(request, headers)
  }
}

/** Undefined for a former user's request, so that it isn't repeated with the new user's token. */
function codeOf({ status, data, config }: ApiResponse) {
  const isCurrent = config.user === undefined || config.user === getStoredUserId()
  return status === 200 && isJsonMap(data) && isCurrent ? data.code : undefined
}

export class LoginRedirectInterceptor implements Interceptor {
  constructor(private readonly openLogin: () => void) {}

  onResponse(response: ApiResponse) {
    if (codeOf(response) === 401 && !response.config.quiet) {
      logVerbose('---------- 跳转登录 ----------')
      this.openLogin()
    }
    return response
  }
}

/**
 * Repeats requests with a new token. Handles expired responses one after the other, because each refresh replaces the
 * refresh token.
 */
export class TokenRefreshInterceptor implements Interceptor {
  private queue: Promise<unknown> = Promise.resolve()
  private client?: HttpClient
  private lastFailure = -Infinity

  constructor(
    private readonly openLogin: () => void,
    private readonly loginChat: (userId: string, signature: string) => void,
  ) {}

  onResponse(response: ApiResponse) {
    if (codeOf(response) !== 407 || !isOwnHost(response.config)) return response
    // Guests have no refresh token. Quiet requests must not ask them to sign in.
    if (response.config.quiet && !readRefreshToken()) return response
    const arrival = performance.now()
    const turn = this.queue.then(() => this.renewed(response, arrival))
    this.queue = turn.catch(() => {})
    return turn
  }

  private async renewed(response: ApiResponse, arrival: number) {
    if (codeOf(response) !== 407) return response
    // A refresh has failed while this response was waiting.
    if (arrival < this.lastFailure) throw refreshFailure()
    logVerbose('---------- 自动刷新Token ----------')
    const refreshToken = readRefreshToken()
    const credentials = await this.refreshCredentials(response.config.quiet)
    // The user has signed out or in again meanwhile.
    if (!credentials || readRefreshToken() !== refreshToken) return response
    if (!areComplete(credentials)) throw new TypeError('the new credentials are incomplete')

    storeCredentials(credentials)
    this.loginChat(credentials.imUserId, credentials.userSig)

    logError('---------- 重新请求接口 ----------')
    setHeaders(response.config, { ...identity(), ...withValues({ refreshToken }) })
    return this.refreshClient().request(response.config)
  }

  private refreshClient() {
    return (this.client ??= makeHttpClient([new LoginRedirectInterceptor(this.openLogin)]))
  }

  private async refreshCredentials(quiet?: boolean): Promise<JsonMap | null> {
    try {
      const tokens = { uToken: readToken(), refreshToken: readRefreshToken() }
      const response = await this.refreshClient().request({
        method: 'post',
        url: '/v2/user/refreshToken',
        data: JSON.stringify(tokens),
        baseURL: globalSettings.apiBaseUrl,
        quiet,
        headers: { ...identity(), ...withValues({ refreshToken: tokens.refreshToken }) },
      })
      if (response.status !== 200) throw new Error(response.statusText)
      const data = isJsonMap(response.data) ? response.data.data : null
      return isJsonMap(data) ? data : null
    } catch {
      logError('---------- 刷新Token失败！----------')
      this.lastFailure = performance.now()
      throw refreshFailure()
    }
  }
}

/** Counts as never sent, because the server has rejected the request itself. */
const refreshFailure = () => new ApiFailure(apiErrors.offline)

const areComplete = (credentials: JsonMap): credentials is JsonMap & Credentials =>
  ['uToken', 'refreshToken', 'userSig', 'imUserId'].every(
    (key) => credentials[key] && typeof credentials[key] === 'string',
  )

export class DebugLogInterceptor implements Interceptor {
  onError() {
    logVerbose('-------------------- Error --------------------')
  }
}
