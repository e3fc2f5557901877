import { peopleOf } from '../account/people.ts'
import { announce } from '../feed/feedMessages.ts'
import { callOff } from '../orders/order.ts'
import { answerTo, placeOrder } from '../orders/placeOrder.ts'
import { Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { passOn } from '../wallet/wallet.ts'
import { bookingsOf, evening, openBooking, shownOf, timeOf, type Booking } from './hours.ts'
import { venues } from './sampleVenues.ts'

const refused = 2

function personOf({ world }: Call, userId = '') {
  const { avatarUrl: avatar, nickName, phone } = peopleOf(world).get(userId) ?? {}
  return { avatar, nickName, phone }
}

function infoOf(call: Call, booking: Booking) {
  const { venue, date, order, holderId, negotiation } = booking
  return {
    date,
    zoneId: venue.id,
    zoneName: venue.name,
    price: venue.price,
    inOriginOrderNo: order.orderNo,
    outOriginOrderNo: negotiation?.order.orderNo ?? '',
    sessionHours: evening.duration,
    conferSession: {
      sessionId: evening.sessionId,
      sessionName: evening.name,
      holdingTime: timeOf(evening),
    },
    reservedUser: personOf(call, holderId),
    conferUser: personOf(call, negotiation?.takerId),
    bookedHours: negotiation?.hours ?? 0,
    conferStatus: negotiation?.status ?? 0,
  }
}

/** What the page of either side's order tells of the negotiation. */
function detailOf(call: Call, booking: Booking, userType: 0 | 1) {
  const { negotiation, date, holderId } = booking
  const { takerId, hours, order, status } = negotiation!
  const { nickName, phone } = personOf(call, userType ? holderId : takerId)
  return {
    userType,
    conferSessionName: `${date} ${timeOf(evening)}`,
    bookHour: hours,
    conferName: nickName,
    mobile: phone,
    amount: order.payAmount,
    orderNO: order.orderNo,
    createTime: order.createTime,
    conferStatus: status,
  }
}

function showOnOrders(call: Call, booking: Booking) {
  booking.order.details.zoneConferOrderDetail = detailOf(call, booking, 0)
  booking.negotiation!.order.details.zoneConferOrderDetail = detailOf(call, booking, 1)
}

function bookingOn(call: Call, date: string) {
  const venue = venues.find(({ id }) => id === call.body.zoneId)
  const booking = venue && openBooking(call, venue, date)
  if (!booking) throw new Refusal(500, '该时段已不接受商议')
  return booking
}

function announceTo(userId: string, { world }: Call, { venue, order }: Booking, title: string) {
  const linkurl = `vorneluser://page/zoneDiscussResultSeller?orderNo=${order.orderNo}`
  announce(world, userId, { title, content: venue.name, linkurl })
}

/** Somebody takes hours over. They are theirs once the holder has agreed. */
export function takeOver(call: Call) {
  const { userId } = signedIn(call)
  const hours: number = call.body.bookHours
  const booking = bookingOn(call, call.body.currentDate)
  if (!(hours > 0 && hours < evening.duration)) throw new Refusal(500, '占用时长有误')
  const order = placeOrder(call, {
    type: 30,
    totalAmount: Math.round(booking.venue.price * hours * 100) / 100,
    details: { ...shownOf(booking.venue, booking.date, [evening]), conferFlag: 1 },
    onPaid() {
      showOnOrders(call, booking)
      announceTo(booking.holderId, call, booking, '有邻居想使用您预订的部分时段，请确认')
    },
    // Both sides can still read how the holder has refused it.
    giveBack: () => booking.negotiation?.status !== refused && delete booking.negotiation,
  })
  booking.negotiation = { takerId: userId, hours, order, status: 0 }
  return answerTo(order)
}

/** By the order of either side. */
const findNegotiated = ({ world, body }: Call) =>
  bookingsOf(world).find(
    ({ order, negotiation }) =>
      negotiation?.order.payTime && [order.orderNo, negotiation.order.orderNo].includes(body.orderNo),
  )

export const negotiationRoutes: Routes = {
  'POST /v2/zone/order/getConferInfo': (call) => infoOf(call, bookingOn(call, call.body.date)),
  'POST /v2/zone/order/confirm': (call) => {
    const { userId } = signedIn(call)
    const booking = findNegotiated(call)
    const sides = [booking?.holderId, booking?.negotiation?.takerId]
    return booking && sides.includes(userId)
      ? { ...infoOf(call, booking), userType: sides.indexOf(userId) }
      : null
  },
  'POST /v2/zone/order/conferRefund': (call) => {
    const booking = findNegotiated(call)
    const negotiation = booking?.negotiation
    if (booking?.holderId !== signedIn(call).userId || negotiation?.status !== 0) {
      throw new Refusal(500, '该商议已处理')
    }
    negotiation.status = call.body.confirmFlag ? 1 : refused
    showOnOrders(call, booking)
    announceTo(negotiation.takerId, call, booking, '预订人已处理您的商议')
    if (negotiation.status === refused) callOff(negotiation.order, 7)
    else passOn(call.world, negotiation.order, booking.holderId, '商议', booking.venue.name)
  },
}
