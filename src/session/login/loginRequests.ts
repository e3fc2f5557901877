import { apiErrors, ApiFailure } from '@/net/apiErrors'
import { apiPost } from '@/net/apiClient'
import { showErrorToast } from '@/net/overlay'
import { UserInfo } from '../userRecords'

/** The account to sign in. An answer that can't be read, or names no token, is a failure that the user is told of. */
export function readAccount(answer: unknown): UserInfo {
  try {
    const user = UserInfo.fromJson(answer)
    if (user.uToken) return user
  } catch (error) {
    console.error(error)
  }
  showErrorToast(apiErrors.unreadable.message)
  throw new ApiFailure(apiErrors.unreadable)
}

const signIn = (path: string, data: object) => apiPost(path, { data, showLoading: true }).then(readAccount)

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
