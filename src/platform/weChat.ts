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
  /** A small JPEG in base64. */
  thumbnail: string
  scene: 'friends' | 'timeline'
}

interface WeChat {
  registerApp(appId: string, universalLink: string): Promise<void>
  onResponse(handler: (response: WeChatResponse) => void): () => void
  /** Makes WeChat deliver a pending message for the app, as a response. */
  resumeHeldMessage(): Promise<void>
  isInstalled(): Promise<boolean>
  /**
   * Opens a page of the released (0) or preview (2) version of a mini program. Returns whether WeChat has
   * accepted the request. The program's result follows as a response.
   */
  launchMiniProgram(account: string, path: string, type: 0 | 2): Promise<boolean>
  /** Returns whether WeChat has accepted the request. The result follows as a response. */
  sendAuthorization(scope: string, state: string): Promise<boolean>
  /** Returns whether WeChat has accepted the request. */
  shareWebPage(page: SharedWebPage): Promise<boolean>
  /** The result follows as a response. */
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
    /** Paths of the mini program pages that were opened. */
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
