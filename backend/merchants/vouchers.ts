/*
 * Sells vouchers and keeps the bought ones among the coupons of the user. Each purchase has two
 * records, the order and the coupon `bought`, which are kept in step by callbacks: payment makes
 * the coupon usable, and calling the order off disables it. The sample vouchers belong to a world,
 * and purchases change their counters in place.
 */
import { couponsOf } from '../coupons/coupons.ts'
import { dayText, daysFromNow } from '../days.ts'
import { timeText } from '../orders/order.ts'
import { orderResponse, placeOrder } from '../orders/placeOrder.ts'
import { take } from '../orders/takes.ts'
import { pageOf, Refusal, signedIn, type Routes } from '../routes.ts'
import { inWorld, type World } from '../world.ts'

const picture = (name: string) => `/api/picture/${encodeURIComponent(name)}`

/**
 * `more` is spread last, so it can replace any default, such as `maxLimit` or `labelList`.
 */
const voucher = (id: string, title: string, price: number, reducePrice: number, more: object = {}) => ({
  id,
  title,
  subTitle: `抵 ${reducePrice} 元，全场通用`,
  price,
  reducePrice,
  labelList: ['免预约', '随时退'],
  iconPicture: picture(title),
  coverPicture: picture(title),
  content:
    '<p>每桌限用两张，<b>不与其他优惠同享</b>。</p><ul><li>周末与节假日通用</li><li>可用于外带</li></ul>',
  soldNum: 128,
  leftNum: 50,
  maxLimit: 5,
  shopId: '',
  ...more,
})

/**
 * The generated vouchers run from id 510 at 9.9 for 20 off to id 518 at 89.9 for 100 off.
 */
const sampleVouchers = () => [
  voucher('501', '川味小馆 100 元代金券', 88, 100, { shopId: '91' }),
  voucher('502', '川味小馆新客尝鲜小食券', 0, 15, { shopId: '91', maxLimit: 1, soldNum: 2306 }),
  voucher('503', '澄川湿地公园观光车与望远镜租借通用抵扣券（含亲子讲解一次）', 19.9, 30, {
    shopId: '171',
    labelList: ['周末可用'],
  }),
  voucher('504', '澄川湿地公园茶室券', 25, 30, { shopId: '171' }),
  ...['咖啡馆', '花店', '书房', '理发店', '洗衣房', '面包房', '羽毛球馆', '游泳馆', '影院'].map(
    (name, index) => voucher(String(510 + index), `邻里中心${name}代金券`, 9.9 + index * 10, 20 + index * 10),
  ),
]
const vouchersIn = inWorld(sampleVouchers)

/**
 * The array is new but the vouchers in it are those of the world, with their current counters.
 */
export const vouchersOf = (world: World, shopId: string) =>
  vouchersIn(world).filter((voucher) => voucher.shopId === shopId)

function findVoucher(world: World, id: string) {
  const voucher = vouchersIn(world).find((voucher) => voucher.id === id)
  if (!voucher) throw new Refusal(500, '代金券不存在')
  return voucher
}

export const voucherRoutes: Routes = {
  'POST /v2/coupon/page': ({ world, body }) => pageOf(vouchersIn(world), body),
  'POST /v2/coupon/info': ({ world, body }) => findVoucher(world, body.id),
  'POST /v2/coupon/order/createOrder': (call) => {
    const voucher = findVoucher(call.world, call.body.couponId)
    // The count can arrive as text. Without the conversion, `soldNum += count` would turn 128 and
    // "5" into "1285".
    const count = Number(call.body.buyCount)
    const { title, price, reducePrice, content, coverPicture } = voucher
    const [start, end] = [dayText(daysFromNow(0)), dayText(daysFromNow(365))]
    // Made before the order because `onPaid` writes to it. The id and number are filled in once
    // `placeOrder` has returned.
    const bought = {
      id: '',
      orderNo: '',
      orderStatus: 1,
      couponTitle: title,
      buyCount: count,
      writeOffNum: 0,
      createTime: timeText(Date.now()),
      expTimeStart: start,
      expTimeEnd: end,
      startAndEnd: `${start} 至 ${end}`,
      payAmount: 0,
      payMethodName: '',
      coupon: { title, price, reducePrice, content, coverPicture },
      shopId: voucher.shopId as string | undefined,
    }
    const order = placeOrder(call, {
      type: 13,
      totalAmount: Math.round(price * count * 100) / 100,
      details: {
        couponId: voucher.id,
        couponTitle: title,
        buyCount: count,
        startAndEnd: bought.startAndEnd,
        coupon: { coverPicture },
        userMemo: call.body.userMemo,
      },
      // Status 2 is what `isUsable` in codes.ts accepts. It looks at the coupon before the order,
      // so this copy of the status decides.
      onPaid({ payAmount, payMethodName }) {
        Object.assign(bought, { orderStatus: 2, payAmount, payMethodName })
        voucher.soldNum += count
      },
      takes: [take(voucher, 'leftNum', count)],
    })
    // `callOff` runs this for a cancelled, refunded or expired order alike.
    order.returns.push(() => (bought.orderStatus = 0))
    // Sets just these two fields, so a status that `onPaid` has written stays.
    Object.assign(bought, { id: order.id, orderNo: order.orderNo })
    // Reached only if `placeOrder` didn't throw, so a refused purchase leaves no coupon. An unpaid
    // one is listed with status 1.
    couponsOf(call.world, signedIn(call)).unshift(bought)
    return orderResponse(order)
  },
}
