import { SMSCodeType } from '@/framework/enums'
import { apiPost } from '@/net/apiClient'

/** For a sign-in. */
export const requestSmsCode = (mobile: string) =>
  apiPost('/v2/user/sendValidateCode', { data: { mobile, type: SMSCodeType.login.value } })

/** For the number of an account. */
export const requestBindCode = (mobile: string, { value: type }: { value: string }) =>
  apiPost('/v2/user/sendValidateCodeV2', { data: { mobile, type } })
