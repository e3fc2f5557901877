import { globalSettings } from '@/data/globalSettings'
import { withValues } from './headers'
import {
  makeHttpClient,
  type ApiAnswer,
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

/** Tells who asks, from which phone, city and link. */
const identity = () =>
  withValues({
    uToken: readToken(),
    deviceId: globalSettings.deviceId,
    appVersion: globalSettings.packageInfo?.version,
    cityCode: readLastCity()?.cityCode,
  })

const setHeaders = ({ headers }: ApiRequest, values: Record<string, string>) =>
  Object.entries(values).forEach(([name, value]) => headers.set(name, value))

/** The user's credentials go to the platform's own hosts only. */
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

/**
 * The code of an answer that is for whoever is signed in now. One that comes after a logout or the sign-in of
 * somebody else opens no login page, and nothing of it is sent again in another's name.
 */
function codeOf({ status, data, config }: ApiAnswer) {
  const isCurrent = config.user === undefined || config.user === getStoredUserId()
  return status === 200 && isJsonMap(data) && isCurrent ? data.code : undefined
}

export class LoginRedirectInterceptor implements Interceptor {
  constructor(private readonly openLogin: () => void) {}

  onAnswer(answer: ApiAnswer) {
    if (codeOf(answer) === 401 && !answer.config.quiet) {
      logVerbose('---------- 跳转登录 ----------')
      this.openLogin()
    }
    return answer
  }
}

/**
 * Renews an expired token and repeats the request: for one answer at a time, in the order of their arrival. Other
 * answers pass at once.
 */
export class TokenRefreshInterceptor implements Interceptor {
  private queue: Promise<unknown> = Promise.resolve()
  private client?: HttpClient
  private lastFailure = -Infinity

  constructor(
    private readonly openLogin: () => void,
    private readonly loginChat: (userId: string, signature: string) => void,
  ) {}

  onAnswer(answer: ApiAnswer) {
    if (codeOf(answer) !== 407 || !isOwnHost(answer.config)) return answer
    // A guest has nothing to renew, and is only asked to sign in for what they have asked for.
    if (answer.config.quiet && !readRefreshToken()) return answer
    const arrival = performance.now()
    const turn = this.queue.then(() => this.renewed(answer, arrival))
    this.queue = turn.catch(() => {})
    return turn
  }

  private async renewed(answer: ApiAnswer, arrival: number) {
    // Whoever has waited through a renewal that failed need not wait for another.
    if (codeOf(answer) !== 407 || arrival < this.lastFailure) return answer
    logVerbose('---------- 自动刷新Token ----------')
    const refreshToken = readRefreshToken()
    const credentials = await this.refreshCredentials(answer.config.quiet)
    // A logout or a new sign-in in the meantime has the last word.
    if (!credentials || readRefreshToken() !== refreshToken) return answer
    if (!areComplete(credentials)) throw new TypeError('the new credentials are incomplete')

    storeCredentials(credentials)
    this.loginChat(credentials.imUserId, credentials.userSig)

    logError('---------- 重新请求接口 ----------')
    setHeaders(answer.config, { ...identity(), ...withValues({ refreshToken }) })
    return this.refreshClient().request(answer.config)
  }

  /** Only for renewals and repeats: it renews nothing itself. */
  private refreshClient() {
    return (this.client ??= makeHttpClient([new LoginRedirectInterceptor(this.openLogin)]))
  }

  private async refreshCredentials(quiet?: boolean): Promise<JsonMap | null> {
    try {
      const tokens = { uToken: readToken(), refreshToken: readRefreshToken() }
      const answer = await this.refreshClient().request({
        method: 'post',
        url: '/v2/user/refreshToken',
        data: JSON.stringify(tokens),
        baseURL: globalSettings.apiBaseUrl,
        quiet,
        headers: { ...identity(), ...withValues({ refreshToken: tokens.refreshToken }) },
      })
      const data = answer.status === 200 && isJsonMap(answer.data) ? answer.data.data : null
      return isJsonMap(data) ? data : null
    } catch {
      logError('---------- 刷新Token失败！----------')
      this.lastFailure = performance.now()
      return null
    }
  }
}

const areComplete = (credentials: JsonMap): credentials is JsonMap & Credentials =>
  ['uToken', 'refreshToken', 'userSig', 'imUserId'].every(
    (key) => credentials[key] && typeof credentials[key] === 'string',
  )

export class DebugLogInterceptor implements Interceptor {
  onError() {
    logVerbose('-------------------- Error --------------------')
  }
}
