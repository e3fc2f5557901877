/*
 * Signs a user in by SMS code, WeChat, QQ or Apple, and brings these ways together in finishLogin.
 * The SMS and Apple logins await their result directly, while WeChat and QQ answer through a
 * listener whose removal is kept in stopListening, so this controller has at most one at a time.
 * finishLogin has a phone number bound if necessary, starts the session and then leaves the page.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { isFirstRoute, pages } from '@/framework/navigation/pageStack'
import { reportError } from '@/framework/reportError'
import { globalSettings } from '@/data/globalSettings'
import { isJsonMap } from '@/data/json'
import { apiErrors } from '@/net/apiErrors'
import { showLoading } from '@/framework/overlays/loading'
import { showErrorToast, showToast } from '@/framework/overlays/toasts'
import { readStoredDeviceToken } from '@/data/storedKeys'
import { signIn } from '@/platform/signIn'
import { weChat } from '@/platform/weChat'
import { requestLoginCode, SMSCodeType } from '../phone/smsCodes'
import { uploadDeviceToken, userSession } from '../session'
import type { UserInfo } from '../userRecords'
import { appleLogin, mobileCodeLogin, qqLogin, readAccount, wxLogin } from './loginRequests'
import { exchangeWeChatCode, fetchQqUserInfo, type ThirdPlatform } from './platformAccounts'
import { openPhoneBinding } from '../routes'

const weChatState = 'vornel_app_wechat'

export class LoginController extends BaseController {
  mobile = ''
  code = ''
  agreed = false
  /** The page shakes the checkbox at each change. */
  agreementMissed = 0
  platforms: ThirdPlatform[] = []

  /**
   * Stays empty until sendLoginCode has succeeded; loginByMobileCode sends it either way.
   */
  private codeType = ''
  private stopListening = () => {}

  /**
   * Compares lengths alone, 11 for the number and 6 for the code; whether they are digits is not
   * checked here.
   */
  get canSubmit() {
    return this.mobile.length === 11 && this.code.length === 6
  }

  protected override async load() {
    const hasWeChat = await weChat.isInstalled()
    this.platforms = hasWeChat ? ['wechat', 'qq'] : ['qq']
  }

  /**
   * Without this, a platform's answer that comes after the page has closed would still continue
   * the login.
   */
  override onClose() {
    this.stopListening()
  }

  /**
   * Resolves to true once the code has been requested. A failing request rejects before codeType
   * is set, so the caller sees no success.
   */
  async sendLoginCode(): Promise<boolean> {
    if (this.mobile.length !== 11) {
      showToast(this.mobile ? '请输入正确的手机号' : '手机号不能为空')
      return false
    }
    await requestLoginCode(this.mobile)
    this.codeType = SMSCodeType.login
    showToast('发送成功')
    return true
  }

  /**
   * Counts the misses instead of setting a flag, so that a second miss in a row is a change too.
   */
  private checkAgreement() {
    if (this.agreed) return true
    this.agreementMissed++
    showToast('请先阅读并同意协议')
    return false
  }

  async loginByMobileCode() {
    if (!this.checkAgreement()) return
    // A WeChat or QQ answer that is still awaited must not finish a second login beside this one.
    this.stopListening()
    const { mobile, code, codeType: type } = this
    await this.finishLogin(await mobileCodeLogin({ mobile, code, type }))
  }

  async loginWith(platform: ThirdPlatform) {
    if (!this.checkAgreement()) return
    if (platform === 'wechat') await this.loginWithWeChat()
    else if (platform === 'qq') await this.loginWithQq()
    else await this.loginWithApple()
  }

  private async loginWithWeChat() {
    if (!(await weChat.isInstalled())) return
    this.stopListening()
    // Listens before the request goes out, so that a quick answer is not missed.
    this.stopListening = weChat.onResponse((response) => {
      const isOurs = response.kind === 'auth' && response.state === weChatState
      // Returning here keeps the listener, so a response with another state does not end the wait
      // for ours.
      if (!isOurs || response.errCode !== 0 || !response.code) return
      // Removed before the code is exchanged, so that a repeated response does not use the same
      // code again.
      this.stopListening()
      this.finishWeChatLogin(response.code).catch(reportError)
    })
    // If the request could not be sent, no answer to it will come.
    if (!(await weChat.sendAuthorization('snsapi_userinfo', weChatState))) this.stopListening()
  }

  private async finishWeChatLogin(code: string) {
    const user = await loadPlatformUser(exchangeWeChatCode(code))
    if (user) await this.finishLogin(await wxLogin(user))
  }

  private async loginWithQq() {
    this.stopListening()
    // Unlike with WeChat, the first response ends the listening whatever its outcome;
    // fetchQqUserInfo then rejects a failed one.
    this.stopListening = signIn.onQqResponse((response) => {
      this.stopListening()
      this.finishQqLogin(response).catch(reportError)
    })
    await signIn.signInWithQq(['get_user_info'])
  }

  private async finishQqLogin(response: Parameters<typeof fetchQqUserInfo>[0]) {
    const user = await loadPlatformUser(fetchQqUserInfo(response))
    if (user) await this.finishLogin(await qqLogin(user))
  }

  private async loginWithApple() {
    const { openId, token } = await signIn.signInWithApple()
    // An answer without an id or a token ends the attempt here, with no request and no message.
    if (openId && token) await this.finishLogin(await appleLogin({ openId, identityToken: token }))
  }

  /** An account without a phone number must bind one first. */
  private async finishLogin(account: UserInfo) {
    // Just an explicit 0 asks for a number; an account where the field is missing passes as bound.
    const user = account.isBindMobile === 0 ? await this.bindPhone(account) : account
    if (!user) return
    showToast('登录成功')
    // Must come before leaveAfterLogin: for a different user, start clears linkSecretKey, which
    // would undo the key that continueTo sets.
    userSession.start(user)
    this.leaveAfterLogin()
    const deviceToken = readStoredDeviceToken()
    if (deviceToken) void uploadDeviceToken(deviceToken)
  }

  /**
   * Null means that the page was left without binding, and the login stops. A result without resp
   * keeps the account as it was, and one with resp replaces it by the account read from there.
   */
  private async bindPhone(user: UserInfo): Promise<UserInfo | null> {
    const result = await openPhoneBinding(user.uToken)
    if (!isJsonMap(result) || !result.isBinded) return null
    if (!result.resp) return user
    try {
      return readAccount(result.resp)
    } catch (error) {
      showErrorToast(apiErrors.unreadable.message)
      // Thrown on after the toast, so that finishLogin does not start a session with an unreadable
      // account.
      throw error
    }
  }

  /**
   * The first match decides: 'back' closes the page even if a route is given, then a route
   * replaces it, and without either the stack returns to its first page. If another page lies on
   * top, just this one closes.
   */
  private leaveAfterLogin() {
    const { page } = this
    if (!page.isOpen) return
    const route = page.text('route')
    if (page.text('loginType') === 'back') page.close()
    else if (route) this.continueTo(route)
    else if (page === pages.current) pages.backUntil(isFirstRoute)
    else page.close()
  }

  /** Restores the key of a table or lesson, which the end of a former session has removed. */
  private continueTo(route: string) {
    // The login page's own input wraps that of the next page, as in { route: '/table', arguments:
    // { secretKey } }.
    const { arguments: input } = this.page.input
    if (isJsonMap(input) && typeof input.secretKey === 'string')
      globalSettings.linkSecretKey = input.secretKey
    void this.page.replace(route, { arguments: input })
  }
}

/**
 * Takes a request that is already running and shows the loading overlay until it settles. A
 * failure becomes null, which the callers take as the end of the attempt.
 */
async function loadPlatformUser<T>(user: Promise<T>) {
  const endLoading = showLoading(null)
  try {
    return await user
  } catch (error) {
    console.warn(error)
    return null
  } finally {
    endLoading()
  }
}
