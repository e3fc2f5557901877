/*
 * Carries a request for part of a booked evening from offer to answer. takeOver places the taker's
 * order and puts a negotiation at the front of the booking's list; once it is paid, the holder is
 * told and answers through conferRefund, which credits the holder or calls the order off. The
 * status is derived from the order and isAgreed, but the details shown on the orders are
 * snapshots, so showOnOrders has to run after each change.
 */
import { peopleOf } from '../account/people.ts'
import { callOff, isCalledOff } from '../orders/order.ts'
import { orderResponse, placeOrder } from '../orders/placeOrder.ts'
import { Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { creditProvider } from '../wallet/wallet.ts'
import {
  announceTo,
  bookingsOf,
  evening,
  openBooking,
  shownOf,
  timeOf,
  type Booking,
  type Negotiation,
} from './hours.ts'
import { venues } from './sampleVenues.ts'

const [open, agreed, failed] = [0, 1, 2]
/**
 * A called off order wins over isAgreed, so an agreed negotiation that is cancelled later reads 2,
 * not 1.
 */
const statusOf = ({ order, isAgreed }: Negotiation) => {
  if (isCalledOff(order)) return failed
  return isAgreed ? agreed : open
}

/**
 * An unknown or empty id gives undefined fields, which infoOf relies on while there is no taker.
 */
function personOf({ world }: Call, userId = '') {
  const { avatarUrl: avatar, nickName, phone } = peopleOf(world).get(userId) ?? {}
  return { avatar, nickName, phone }
}

/**
 * The phone number is the one entered with the booking, which may differ from the account's.
 */
const holderOf = (call: Call, { holderId, order }: Booking) => ({
  ...personOf(call, holderId),
  phone: (order.details.userInfo as { mobile: string }).mobile,
})

function infoOf(call: Call, booking: Booking, negotiation?: Negotiation) {
  const { venue, date, order } = booking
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
    reservedUser: holderOf(call, booking),
    conferUser: personOf(call, negotiation?.takerId),
    bookedHours: negotiation?.hours ?? 0,
    conferStatus: negotiation ? statusOf(negotiation) : open,
  }
}

/** Shown by the order of the holder (`userType` 0) or of the taker (1). */
function detailOf(call: Call, booking: Booking, negotiation: Negotiation, userType: 0 | 1) {
  const { takerId, hours, order } = negotiation
  // Each side sees the other's name and phone. The amounts differ too: the taker sees what was
  // paid, the holder the full price, such as 39.8 for two hours at 19.9.
  const { nickName, phone } = userType ? holderOf(call, booking) : personOf(call, takerId)
  return {
    userType,
    conferSessionName: `${booking.date} ${timeOf(evening)}`,
    bookHour: hours,
    conferName: nickName,
    mobile: phone,
    amount: userType ? order.payAmount : order.totalAmount,
    orderNO: order.orderNo,
    createTime: order.createTime,
    conferStatus: statusOf(negotiation),
  }
}

/** The holder sees the negotiation once it is paid. */
function showOnOrders(call: Call, booking: Booking, negotiation: Negotiation) {
  const { order } = negotiation
  order.details.zoneConferOrderDetail = detailOf(call, booking, negotiation, 1)
  if (order.payTime) booking.order.details.zoneConferOrderDetail = detailOf(call, booking, negotiation, 0)
}

/**
 * An unknown venue and an evening no longer offered end in the same refusal. The date is passed in
 * because the routes read it from different fields.
 */
function bookingOn(call: Call, date: string) {
  const venue = venues.find(({ id }) => id === call.body.zoneId)
  const booking = venue && openBooking(call, venue, date)
  if (!booking) throw new Refusal(500, '该时段已不接受商议')
  return booking
}

/** Orders some of the holder's hours. The holder has to agree. */
export function takeOver(call: Call) {
  const { userId } = signedIn(call)
  const hours: number = call.body.bookHours
  const booking = bookingOn(call, call.body.currentDate)
  // Negating the range also refuses undefined, for which the comparison is false. With an evening
  // of 4 hours, 3 passes and 4 does not.
  if (!(hours > 0 && hours < evening.duration)) throw new Refusal(500, '占用时长有误')
  const negotiation = { takerId: userId, hours, isAgreed: false } as Negotiation
  const show = () => showOnOrders(call, booking, negotiation)
  negotiation.order = placeOrder(call, {
    type: 30,
    totalAmount: Math.round(booking.venue.price * hours * 100) / 100,
    details: { ...shownOf(booking.venue, booking.date, [evening]), conferFlag: 1 },
    onPaid(order) {
      // Set here as well, so that show() has an order even if onPaid runs before placeOrder has
      // returned.
      negotiation.order = order
      show()
      announceTo(booking.holderId, call.world, booking.order, '有邻居想使用您预订的部分时段，请确认')
    },
  })
  // When the order is called off later, this rewrites the details with status 2.
  negotiation.order.returns.push(show)
  show()
  booking.negotiations.unshift(negotiation)
  return orderResponse(negotiation.order)
}

/**
 * Accepts the number of either order. As the list is newest first, the holder's number finds the
 * latest paid negotiation, failed or not; unpaid ones are skipped.
 */
function findNegotiated({ world, body }: Call) {
  for (const booking of bookingsOf(world)) {
    const negotiation = booking.negotiations.find(
      ({ order }) => order.payTime && [booking.order.orderNo, order.orderNo].includes(body.orderNo),
    )
    if (negotiation) return { booking, negotiation }
  }
}

export const negotiationRoutes: Routes = {
  'POST /v2/zone/order/getConferInfo': (call) => infoOf(call, bookingOn(call, call.body.date)),
  'POST /v2/zone/order/confirm': (call) => {
    const { userId } = signedIn(call)
    const found = findNegotiated(call)
    if (!found) return null
    // 0 for the holder, 1 for the taker, -1 for anyone else, who gets null as for an unknown
    // order.
    const userType = [found.booking.holderId, found.negotiation.takerId].indexOf(userId)
    return userType < 0 ? null : { ...infoOf(call, found.booking, found.negotiation), userType }
  },
  'POST /v2/zone/order/conferRefund': (call) => {
    const { booking, negotiation } = findNegotiated(call) ?? {}
    // Only an open negotiation can be answered, so a repeated yes doesn't credit the holder twice.
    if (booking?.holderId !== signedIn(call).userId || !negotiation || statusOf(negotiation) !== open) {
      throw new Refusal(500, '该商议已处理')
    }
    const { takerId, order } = negotiation
    negotiation.isAgreed = !!call.body.confirmFlag
    if (negotiation.isAgreed) creditProvider(call.world, order, booking.holderId, '商议', booking.venue.name)
    else callOff(order, 7)
    showOnOrders(call, booking, negotiation)
    announceTo(takerId, call.world, order, '预订人已处理您的商议')
  },
}
