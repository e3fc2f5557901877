import { links } from './links'
import { hasPhoneService, notInThisBuild, onPhone, phoneService } from './phone'
import { standIn, tellOfPayment } from './standIn'

interface Alipay {
  isInstalled(): Promise<boolean>
  /** Opens Alipay with an order that the server has signed; the answer comes when the user does. */
  pay(order: string): Promise<Record<string, unknown>>
}

export const alipay: Alipay = onPhone ? phoneAlipay() : browserAlipay()

function phoneAlipay(): Alipay {
  if (hasPhoneService('Alipay')) return phoneService<Alipay>('Alipay')
  return {
    isInstalled: () => links.canOpen('alipays://'),
    pay: notInThisBuild('支付宝支付'),
  }
}

function browserAlipay(): Alipay {
  const { state: phone, answer } = standIn('alipay', { installed: true })
  return {
    isInstalled: async () => phone.installed,
    pay: (order) =>
      answer('pay', async () => {
        await tellOfPayment('/api/alipay/pay', order)
        return { resultStatus: '9000' }
      }),
  }
}
