import { apiPost } from '@/net/apiClient'

/** What a code is for. */
export const SMSCodeType = { login: 'login', bindMobile: 'addMobile', changeMobile: 'changeMobile' } as const

/** For a sign-in. */
export const requestSmsCode = (mobile: string) =>
  apiPost('/v2/user/sendValidateCode', { data: { mobile, type: SMSCodeType.login } })

/** For the number of an account. */
export const requestBindCode = (mobile: string, type: string) =>
  apiPost('/v2/user/sendValidateCodeV2', { data: { mobile, type } })
