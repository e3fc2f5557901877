import { toDataURL } from 'qrcode'
import { couponsOf } from '../coupons/coupons.ts'
import type { Order } from './order.ts'
import { findOrder } from './orders.ts'
import { signedIn, type Call, type Routes } from '../routes.ts'

/** Delivered orders have no code. */
const isDelivered = ({ details }: Order) =>
  !!(details.deliveryAddr || (details.orderAddressVO && !details.waybillVO))

/** Whether the code of a coupon, an order or one of its tickets ("…-1") can still be used. */
function isUsable(call: Call, number: string) {
  const user = signedIn(call)
  const coupon = couponsOf(call.world, user).find(({ orderNo }) => orderNo === number)
  const [orderNo, ticket] = number.split('-')
  const order = coupon ? null : findOrder(call.world, user, orderNo)
  if (order && isDelivered(order)) return false
  const status = coupon?.orderStatus ?? order?.status
  return status === 2 || (status === 10 && ticket !== '1')
}

export const codeRoutes: Routes = {
  'GET /v2/qrCode/orderV3': async (call) => {
    const status = isUsable(call, call.query.orderNo) ? 1 : 0
    const picture = await toDataURL(call.query.orderNo, { margin: 0, width: 240 })
    return { code: picture.split(',')[1], status }
  },
}
