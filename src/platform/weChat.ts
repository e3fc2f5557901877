import { links } from './links'
import { hasPhoneService, notInThisBuild, onPhone, phoneService } from './phone'
import { standIn, reportPayment } from './standIn'

export type WeChatResponse =
  | { kind: 'showMessage'; extMsg: string }
  | { kind: 'auth'; errCode: number; code?: string; state?: string }
  | { kind: 'miniProgram'; extMsg: string }
  /** `errCode` is 0 after a payment and -2 if the user cancels. */
  | { kind: 'pay'; errCode: number; prepayId?: string }

/** Prepared and signed by the server. */
export interface WeChatPayRequest {
  appid: string
  partnerid: string
  prepayid: string
  package: string
  noncestr: string
  timestamp: number
  sign: string
}

export interface SharedWebPage {
  link: string
  title: string
  description: string
  /** JPEG in base64. */
  thumbnail: string
  scene: 'friends' | 'timeline'
}

/** Requests return whether WeChat has accepted them. Their results follow as responses. */
interface WeChat {
  registerApp(appId: string, universalLink: string): Promise<void>
  onResponse(handler: (response: WeChatResponse) => void): () => void
  /** Makes WeChat deliver a pending message for the app, as a response. */
  resumeHeldMessage(): Promise<void>
  isInstalled(): Promise<boolean>
  /** `type` is 0 for the released version and 2 for the preview. */
  launchMiniProgram(account: string, path: string, type: 0 | 2): Promise<boolean>
  sendAuthorization(scope: string, state: string): Promise<boolean>
  shareWebPage(page: SharedWebPage): Promise<boolean>
  pay(request: WeChatPayRequest): Promise<void>
}

export const weChat: WeChat = onPhone ? phoneWeChat() : browserWeChat()

function phoneWeChat(): WeChat {
  if (hasPhoneService('WeChat')) return phoneService<WeChat>('WeChat')
  return {
    registerApp: async () => {},
    onResponse: () => () => {},
    resumeHeldMessage: async () => {},
    isInstalled: () => links.canOpen('weixin://'),
    launchMiniProgram: notInThisBuild('微信小程序'),
    sendAuthorization: notInThisBuild('微信登录'),
    shareWebPage: notInThisBuild('微信分享'),
    pay: notInThisBuild('微信支付'),
  }
}

function browserWeChat(): WeChat {
  const {
    state: phone,
    respond,
    on,
    emit,
  } = standIn('weChat', {
    installed: true,
    launched: [] as string[],
    shared: [] as SharedWebPage[],
  })
  return {
    registerApp: () => respond('registerApp', undefined),
    onResponse: (handler) => on('response', handler),
    resumeHeldMessage: () => respond('resumeHeldMessage', undefined),
    isInstalled: async () => phone.installed,
    async launchMiniProgram(_account, path) {
      phone.launched.push(path)
      const response = await respond('launchMiniProgram', { kind: 'miniProgram', extMsg: 'success' })
      setTimeout(() => emit('response', response))
      return true
    },
    async sendAuthorization(_scope, state) {
      const response = await respond('sendAuthorization', {
        kind: 'auth',
        errCode: 0,
        code: 'wechat-code',
        state,
      })
      setTimeout(() => emit('response', response))
      return true
    },
    shareWebPage: (page) =>
      respond('shareWebPage', () => {
        phone.shared.push(page)
        return true
      }),
    async pay({ prepayid }) {
      const response = await respond('pay', async () => {
        await reportPayment('/api/wechat/pay', prepayid)
        return { kind: 'pay', errCode: 0, prepayId: prepayid }
      })
      setTimeout(() => emit('response', response))
    },
  }
}
