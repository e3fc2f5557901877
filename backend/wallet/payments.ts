import { peopleOf, type User } from '../account/people.ts'
import { payOrder, secondsToPay, type Order } from '../orders/order.ts'
import { findOrder } from '../orders/orders.ts'
import { Raw, Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { move, walletOf } from './wallet.ts'
import type { World } from '../world.ts'

const wallet = 4
const weChat = 6
const alipay = 7

const findPayable = (world: World, user: User, orderNo: string) =>
  walletOf(world, user).charges.find((charge) => charge.orderNo === orderNo) ??
  findOrder(world, user, orderNo)

/** Payments by charge card cost 5 % less, except for a recharge. */
const priceOf = ({ type, payAmount }: Order, payType: number) =>
  payType === wallet && type ? Math.round(payAmount * 95) / 100 : payAmount

function payByCard(call: Call, order: Order) {
  const { card } = walletOf(call.world, signedIn(call))
  const price = priceOf(order, wallet)
  if (call.body.cardNo !== card.cardNo) throw new Refusal(500, '请选择支付卡')
  if (price > card.amount) throw new Refusal(500, '余额不足')
  payOrder(order, '会员卡支付', price)
  move(card, '订单支付', -price)
  order.returns.push(() => move(card, '订单退款', price))
  return { payStatus: 1 }
}

const icon = ({ origin }: Call, name: string) => `${origin}/api/payIcon/${name}`

const ticketOf = ({ userId }: User, { orderNo }: Order) => `${userId}-${orderNo}`

const confirmPayment =
  (method: string) =>
  ({ world, body }: Call) => {
    const [userId, orderNo] = String(body.ticket).split('-')
    const user = peopleOf(world).get(userId)
    if (user) payOrder(findPayable(world, user, orderNo), method)
  }

export const paymentRoutes: Routes = {
  'POST /v2/pay/payState': (call) => {
    const order = findPayable(call.world, signedIn(call), call.body.orderNo)
    const { orderNo, payAmount, totalAmount, payTime } = order
    return { orderNo, payAmount, totalAmount, payStatus: payTime ? 1 : 0, remainingTime: secondsToPay(order) }
  },
  'POST /v2/pay/getPayMethod': (call) => {
    const order = findPayable(call.world, signedIn(call), call.body.orderNo)
    const { card } = walletOf(call.world, signedIn(call))
    const methods = [
      { methodName: '微信支付', icon: icon(call, 'weChat'), payMethod: weChat },
      { methodName: '支付宝', icon: icon(call, 'alipay'), payMethod: alipay },
    ]
    if (!order.type || !card.records.length) return methods
    const cards = [
      {
        cardName: '澄川里邻里会员卡',
        cardNo: card.cardNo,
        walletId: card.id,
        balance: card.amount.toFixed(2),
        disabled: card.amount < priceOf(order, wallet),
      },
      { cardName: '川味小馆储值卡', cardNo: '1', walletId: '1', balance: '0.00', disabled: true },
    ]
    const discounts = [{ discountName: '会员卡', discountValue: '95折' }]
    return [
      ...methods,
      {
        methodName: '会员卡支付',
        icon: icon(call, 'card'),
        payMethod: wallet,
        cardVOList: cards,
        discountVOList: discounts,
      },
    ]
  },
  'POST /v2/pay/compute': (call) => {
    const order = findPayable(call.world, signedIn(call), call.body.orderNo)
    return { payAmount: priceOf(order, call.body.payType), totalAmount: order.totalAmount }
  },
  'POST /v2/pay/payment': (call) => {
    const user = signedIn(call)
    const order = findPayable(call.world, user, call.body.orderNo)
    if (order.payTime) throw new Refusal(500, '订单已支付')
    if (!secondsToPay(order)) throw new Refusal(500, '订单已关闭')
    const payType: number = call.body.payType
    if (payType === wallet) return payByCard(call, order)
    if (payType !== weChat) return { payInfo: ticketOf(user, order) }
    return {
      payInfo: {
        appid: 'wx846',
        partnerid: '1900000846',
        prepayid: ticketOf(user, order),
        package: 'Sign=WXPay',
        noncestr: String(Date.now()),
        timestamp: Math.floor(Date.now() / 1000),
        sign: 'test-signature',
      },
    }
  },
  // Called by the servers of WeChat and Alipay after a payment.
  'POST /wechat/pay': confirmPayment('微信支付'),
  'POST /alipay/pay': confirmPayment('支付宝'),
  'GET /payIcon/*': ({ path }) => {
    const [text, colour] = { weChat: ['微', '#1aad19'], alipay: ['支', '#1677ff'] }[
      path.replace(/^.*\//, '')
    ] ?? ['卡', '#cc9c56']
    return new Raw(
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">
        <rect width="24" height="24" rx="6" fill="${colour}"/>
        <text x="12" y="17" font-size="14" text-anchor="middle" fill="#fff" font-family="sans-serif">${text}</text>
      </svg>`,
      'image/svg+xml',
    )
  },
}
