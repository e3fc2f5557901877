/*
 * Works out which sessions of a venue can be booked on a day, and keeps the bookings whose evening
 * another user may partly take over. sessionsFor runs the sessions of the day through findBooking,
 * openBooking and isFree and builds a record of each. Bookings live in the list from bookingsOf,
 * which starts with one open evening; negotiations.ts adds its negotiations there. Build a booking
 * with newBooking, because that ties the taker's order to the holder's.
 */
import { peopleOf } from '../account/people.ts'
import { dayText, daysFromNow } from '../days.ts'
import { announce } from '../feed/feedMessages.ts'
import { callOff, isCalledOff, newOrder, payOrder, type Order } from '../orders/order.ts'
import { shareOrder } from '../orders/orders.ts'
import type { Call } from '../routes.ts'
import { inWorld, type World } from '../world.ts'
import { infoOf, sampleHoursOf, venues, type Venue } from './sampleVenues.ts'

/** Hours of a booking that another user wants to take over. */
export interface Negotiation {
  takerId: string
  hours: number
  order: Order
  isAgreed: boolean
}

export interface Booking {
  venue: Venue
  date: string
  sessionIds: string[]
  holderId: string
  order: Order
  isOpen: boolean
  /** Newest first. A negotiation whose order was called off has failed. */
  negotiations: Negotiation[]
}

interface Hours {
  sessionId: string
  name: string
  start: number
  duration: number
}

export const evening: Hours = { sessionId: '18', name: '晚场', start: 18, duration: 4 }

/**
 * The evening has to stay last, where the negotiation test looks for it with at(-1).
 */
export const sessionsOfDay: Hours[] = [
  ...[9, 10, 11, 13, 14, 15, 16, 17].map((start) => ({
    sessionId: String(start),
    name: start < 12 ? '上午场' : '下午场',
    start,
    duration: 1,
  })),
  evening,
]

const clock = (hour: number) => `${String(hour).padStart(2, '0')}:00`
export const timeOf = ({ start, duration }: Hours) => `${clock(start)}-${clock(start + duration)}`
/**
 * Rounding to two decimals drops what binary fractions leave behind: an evening at 19.9 an hour
 * costs 79.6.
 */
export const costOf = ({ price }: Venue, { duration }: Hours) => Math.round(price * duration * 100) / 100

/**
 * Covers 28 days from today. Indexes 2, 9, 16 and 23 get no session details, which isFree reads as
 * a closed day.
 */
export const daysOf = ({ id }: Venue) =>
  Array.from({ length: 28 }, (_, index) => ({
    date: dayText(daysFromNow(index)),
    sessionDetails: index % 7 === 2 ? [] : [{}],
    zoneId: id,
  }))

export const shownOf = (venue: Venue, date: string, sessions: Hours[]) => ({
  zoneId: venue.id,
  zoneName: venue.name,
  img: infoOf(venue).img,
  zZoneInfo: infoOf(venue),
  showSessionNameList: sessions.map((session) => `${date} ${timeOf(session)}`),
})

const orderType = 30
const knownHolder = '13900000000'
const openOrderNo = '202612013000000099'

export function announceTo(userId: string, world: World, { orderNo, details }: Order, title: string) {
  const linkurl = `vorneluser://page/zoneDiscussResultSeller?orderNo=${orderNo}`
  announce(world, userId, { title, content: String(details.zoneName), linkurl })
}

/** When the holder's order is called off, so is the order of the user who has taken over some hours. */
export function newBooking(world: World, given: Omit<Booking, 'negotiations'>): Booking {
  const booking: Booking = { ...given, negotiations: [] }
  // openBooking admits a new taker only after the earlier negotiations have failed, so at most one
  // order here is still live. A paid one is called off with 7 and a notice about the money, an
  // unpaid one with 0 and no notice.
  booking.order.returns.push(() => {
    const taken = booking.negotiations.find(({ order }) => !isCalledOff(order))
    if (!taken) return
    callOff(taken.order, taken.order.payTime ? 7 : 0)
    if (taken.order.payTime)
      announceTo(taken.takerId, world, taken.order, '预订人已取消预订，您支付的费用已退回')
  })
  return booking
}

function openEvening(world: World) {
  // venues[2] has the id '3' and costs 19.9 an hour. The negotiation test relies on this venue, on
  // tomorrow's date and on the fixed order number.
  const [venue, date] = [venues[2], dayText(daysFromNow(1))]
  const cost = costOf(venue, evening)
  const holder = peopleOf(world).get(knownHolder)!
  const order = newOrder({
    type: orderType,
    orderNo: openOrderNo,
    totalAmount: cost,
    payAmount: cost,
    details: {
      ...shownOf(venue, date, [evening]),
      conferFlag: 0,
      userInfo: { invoice: 0, name: holder.nickName, mobile: holder.phone },
    },
  })
  payOrder(order)
  shareOrder(world, holder, order)
  const sessionIds = [evening.sessionId]
  return newBooking(world, { venue, date, sessionIds, holderId: knownHolder, order, isOpen: true })
}

/** Includes bookings whose orders were called off. */
export const bookingsOf = inWorld((world: World) => [openEvening(world)])

/**
 * Venues are compared by identity, so pass an object from `venues`, not a copy. Skipping called
 * off orders frees the session for a new booking.
 */
const findBooking = (world: World, venue: Venue, date: string, sessionId: string) =>
  bookingsOf(world).find(
    (booking) =>
      booking.venue === venue &&
      booking.date === date &&
      booking.sessionIds.includes(sessionId) &&
      !isCalledOff(booking.order),
  )

/**
 * `every` is true for an empty list, so an evening without negotiations counts as offered. Holders
 * get undefined for their own evening, while a visitor who has not signed in does see the offer.
 */
export function openBooking({ world, user }: Call, venue: Venue, date: string) {
  const booking = findBooking(world, venue, date, evening.sessionId)
  const isOffered =
    booking?.isOpen &&
    booking.order.status === 2 &&
    booking.negotiations.every(({ order }) => isCalledOff(order))
  return isOffered && booking.holderId !== user?.userId ? booking : undefined
}

/**
 * A fixed sum fills the calendar, so the answer for a session doesn't change between calls. Venue
 * '2' on the 10th: start 11 gives 33 + 10 + 2 = 45, divisible by 5 and so taken; start 18 gives 66
 * and is not.
 */
function isTaken(world: World, { id }: Venue, date: string, { start }: Hours) {
  const { venueId, day, starts } = sampleHoursOf(world)
  const isSample = id === venueId && date === day && starts.includes(start)
  return isSample || (start * 3 + Number(date.slice(-2)) + Number(id)) % 5 === 0
}

/**
 * A session counts as begun from its first hour on: at 9:00 the one with start 9 is gone.
 */
const hasBegun = (date: string, { start }: Hours) =>
  date === dayText(new Date()) && start <= new Date().getHours()

export function isFree(world: World, venue: Venue, date: string, session: Hours) {
  const isOpen = daysOf(venue).some((day) => day.date === date && day.sessionDetails.length)
  const isBooked =
    !!findBooking(world, venue, date, session.sessionId) || isTaken(world, venue, date, session)
  return isOpen && !isBooked && !hasBegun(date, session)
}

export const sessionsFor = (call: Call, venue: Venue, date: string) =>
  sessionsOfDay.map((session) => {
    const booking = findBooking(call.world, venue, date, session.sessionId)
    // An offered evening has a booking, so isFree is false for it; showConfer makes it bookable
    // all the same.
    const showConfer = session === evening && !!openBooking(call, venue, date)
    const dailyId = `${venue.id}-${date}-${session.sessionId}`
    return {
      canBook: showConfer || isFree(call.world, venue, date, session),
      showConfer,
      sessionId: session.sessionId,
      name: session.name,
      holdingTime: timeOf(session),
      dailyId,
      bookedDailyId: booking && `b${dailyId}`,
      userId: booking?.holderId,
      duration: session.duration,
      price: venue.price,
      sessionTotalPrice: costOf(venue, session),
    }
  })
