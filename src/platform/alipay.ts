import { links } from './links'
import { hasPhoneService, notInThisBuild, onPhone, phoneService } from './phone'
import { standIn, reportPayment } from './standIn'

interface Alipay {
  isInstalled(): Promise<boolean>
  /** `order` is signed by the server. Resolves when the user returns to the app. */
  pay(order: string): Promise<Record<string, unknown>>
}

export const alipay: Alipay = onPhone ? phoneAlipay() : browserAlipay()

function phoneAlipay(): Alipay {
  if (hasPhoneService('Alipay')) return phoneService<Alipay>('Alipay')
  return {
    isInstalled: () => links.canOpen('alipays://platformapi/startapp'),
    pay: notInThisBuild('支付宝支付'),
  }
}

function browserAlipay(): Alipay {
  const { state: phone, respond } = standIn('alipay', { installed: true })
  return {
    isInstalled: async () => phone.installed,
    pay: (order) =>
      respond('pay', async () => {
        await reportPayment('/api/alipay/pay', order)
        return { resultStatus: '9000' }
      }),
  }
}
