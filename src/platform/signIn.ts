import { hasPhoneService, notInThisBuild, onPhone, phoneService } from './phone'
import { standIn } from './standIn'

export interface QqResponse {
  ret: number
  openid: string
  access_token: string
  /** In seconds. */
  expires_in: number
  /** In milliseconds since 1970. */
  create_at: number
}

interface AppleResponse {
  authCode: string
  openId: string
  token: string
}

interface SignIn {
  /** Confirms the user's consent, without which QQ's SDK does nothing. */
  grantQqPermission(): Promise<void>
  registerQq(appId: string, universalLink: string): Promise<void>
  signInWithQq(scopes: string[]): Promise<void>
  onQqResponse(handler: (response: QqResponse) => void): () => void
  signInWithApple(): Promise<AppleResponse>
}

export const signIn: SignIn = onPhone ? phoneSignIn() : browserSignIn()

function phoneSignIn(): SignIn {
  if (hasPhoneService('SignIn')) return phoneService<SignIn>('SignIn')
  return {
    grantQqPermission: async () => {},
    registerQq: async () => {},
    signInWithQq: notInThisBuild('用 QQ 登录'),
    onQqResponse: () => () => {},
    signInWithApple: notInThisBuild('用 Apple 账号登录'),
  }
}

function browserSignIn(): SignIn {
  const { respond, on, emit } = standIn('signIn', {})
  return {
    grantQqPermission: () => respond('grantQqPermission', undefined),
    registerQq: () => respond('registerQq', undefined),
    async signInWithQq() {
      const reply = await respond<QqResponse>('signInWithQq', () => ({
        ret: 0,
        openid: 'qq-open-id',
        access_token: 'qq-access-token',
        expires_in: 7200,
        create_at: Date.now(),
      }))
      setTimeout(() => emit('qqResponse', reply))
    },
    onQqResponse: (handler) => on('qqResponse', handler),
    signInWithApple: () =>
      respond('signInWithApple', { authCode: 'apple-code', openId: 'apple-open-id', token: 'apple-token' }),
  }
}
