/*
 * Takes a phone number and an SMS code, and either changes the number of an account or binds a
 * first one. isChange selects both the type of the code and the request that uses it, so the two
 * always fit. The page that opened this one learns of the success from the value passed to close.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { apiPost } from '@/net/apiClient'
import { showToast } from '@/framework/overlays/toasts'
import { requestBindCode, SMSCodeType } from './smsCodes'

const requestChangePhone = (mobile: string, authCode: string) =>
  apiPost('/v2/user/changePhone', { data: { mobile, authCode }, showLoading: true })

/** `uToken` belongs to an account that is still signing in. */
const requestBindPhone = (mobile: string, authCode: string, uToken: string) =>
  apiPost('/v2/user/app/bindPhone', { data: { mobile, authCode }, showLoading: true, uToken })

export class BindPhoneController extends BaseController {
  mobile = ''
  code = ''

  /**
   * The value comes from openPhoneChange as '1' or '0'; openPhoneBinding passes none, which counts
   * as a binding.
   */
  get isChange() {
    return this.page.text('isChange') === '1'
  }

  private hasMobile() {
    if (this.mobile.length === 11) return true
    showToast('手机号格式不正确')
    return false
  }

  /**
   * False tells the caller that no code was requested; a failed request rejects instead.
   */
  async sendCode(): Promise<boolean> {
    if (!this.hasMobile()) return false
    const type = this.isChange ? SMSCodeType.changeMobile : SMSCodeType.bindMobile
    await requestBindCode(this.mobile, type)
    showToast('发送成功')
    return true
  }

  async submit() {
    if (!this.hasMobile()) return
    // Accepts codes from four characters up, while the login page expects exactly six.
    if (this.code.length < 4) return showToast('验证码格式不正确')
    // A change brings no account, so its resp is null. A binding hands on the server's response,
    // which the login page reads as the account to sign in.
    const resp = this.isChange
      ? await requestChangePhone(this.mobile, this.code).then(() => null)
      : await requestBindPhone(this.mobile, this.code, this.page.text('uToken'))
    // Reached after a successful request; a failed one throws first and leaves the page open for
    // another try.
    this.page.close({ isBinded: true, resp })
  }

  /** Without its own token, the page belongs to the session that has ended. */
  override onUserLogout() {
    if (!this.page.text('uToken')) this.page.close()
  }
}
