import { hasPhoneService, notInThisBuild, onPhone, phoneService } from './phone'
import { standIn } from './standIn'

export interface QqAnswer {
  ret: number
  openid: string
  access_token: string
  /** In seconds. */
  expires_in: number
  /** In milliseconds since 1970. */
  create_at: number
}

interface AppleAnswer {
  authCode: string
  openId: string
  token: string
}

interface SignIn {
  /** Confirms the user's consent, without which QQ's SDK does nothing. */
  grantQqPermission(): Promise<void>
  registerQq(appId: string, universalLink: string): Promise<void>
  /** The result is passed to the `onQqAnswer` handlers. */
  signInWithQq(scopes: string[]): Promise<void>
  onQqAnswer(handler: (answer: QqAnswer) => void): () => void
  signInWithApple(): Promise<AppleAnswer>
}

export const signIn: SignIn = onPhone ? phoneSignIn() : browserSignIn()

function phoneSignIn(): SignIn {
  if (hasPhoneService('SignIn')) return phoneService<SignIn>('SignIn')
  return {
    grantQqPermission: async () => {},
    registerQq: async () => {},
    signInWithQq: notInThisBuild('用 QQ 登录'),
    onQqAnswer: () => () => {},
    signInWithApple: notInThisBuild('用 Apple 账号登录'),
  }
}

function browserSignIn(): SignIn {
  const { answer, on, emit } = standIn('signIn', {})
  return {
    grantQqPermission: () => answer('grantQqPermission', undefined),
    registerQq: () => answer('registerQq', undefined),
    async signInWithQq() {
      const reply = await answer<QqAnswer>('signInWithQq', () => ({
        ret: 0,
        openid: 'qq-open-id',
        access_token: 'qq-access-token',
        expires_in: 7200,
        create_at: Date.now(),
      }))
      setTimeout(() => emit('qqAnswer', reply))
    },
    onQqAnswer: (handler) => on('qqAnswer', handler),
    signInWithApple: () =>
      answer('signInWithApple', { authCode: 'apple-code', openId: 'apple-open-id', token: 'apple-token' }),
  }
}
