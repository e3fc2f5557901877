/*
 * Sends the login requests and reads their responses as accounts. They share signIn and so
 * readAccount, which means that none resolves to an account without a token.
 */
import { apiPost } from '@/net/apiClient'
import { UserInfo } from '../userRecords'

/**
 * The login page reads the account from a phone binding with this too, so a null or empty uToken
 * is refused there as well.
 */
export function readAccount(json: unknown): UserInfo {
  const user = UserInfo.fromJson(json)
  if (!user.uToken) throw new TypeError('an account without a token')
  return user
}

const signIn = (path: string, data: object) => apiPost(path, { data, showLoading: true, read: readAccount })

export const mobileCodeLogin = (request: { mobile: string; code: string; type: string }) =>
  signIn('/v2/user/mobileCode/login', request)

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
