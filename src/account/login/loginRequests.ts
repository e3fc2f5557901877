import { SMSCodeType } from '@/framework/enums'
import { apiPost } from '@/net/apiClient'
import { UserInfo } from '../userRecords'

export interface SmsCodeRequest {
  mobile: string
  /** What the code is for: the value of an `SMSCodeType`. */
  type: string
}

export const requestSmsCode = (mobile: string) =>
  apiPost('/v2/user/sendValidateCode', {
    data: { mobile, type: SMSCodeType.login.value } satisfies SmsCodeRequest,
  })

interface MobileCodeLoginRequest extends SmsCodeRequest {
  code: string
}

const signIn = (path: string, data: object) =>
  apiPost(path, { data, showLoading: true }).then(UserInfo.fromJson)

export const mobileCodeLogin = ({ mobile, code, type }: MobileCodeLoginRequest) =>
  signIn('/v2/user/mobileCode/login', { mobile, code, type })

export interface PlatformUser {
  openId: string
  nickName: string
  avatarUrl: string
  gender: string
}

export const wxLogin = (user: PlatformUser & { unionId: string }) => signIn('/v2/user/wx/login', user)
export const qqLogin = (user: PlatformUser) => signIn('/v2/user/qq/login', user)
export const appleLogin = (user: { openId: string; identityToken: string }) =>
  signIn('/v2/user/apple/login', user)
