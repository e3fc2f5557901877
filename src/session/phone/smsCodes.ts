/*
 * Requests SMS codes by two paths, one for logins and one for phone numbers, with the purpose sent
 * as type.
 */
import { apiPost } from '@/net/apiClient'

export const SMSCodeType = { login: 'login', bindMobile: 'addMobile', changeMobile: 'changeMobile' } as const

export const requestLoginCode = (mobile: string) =>
  apiPost('/v2/user/sendValidateCode', { data: { mobile, type: SMSCodeType.login } })

export const requestBindCode = (mobile: string, type: string) =>
  apiPost('/v2/user/sendValidateCodeV2', { data: { mobile, type } })
