import { peopleOf } from '../account/people.ts'
import { newOrder, payOrder, type Order } from '../orders/order.ts'
import { shareOrder } from '../orders/orders.ts'
import type { Call } from '../routes.ts'
import { inWorld, type World } from '../world.ts'
import { infoOf, venues, type Venue } from './sampleVenues.ts'

/** Part of somebody's hours that another user takes over. */
export interface Negotiation {
  takerId: string
  hours: number
  order: Order
  /** 0 until the holder has decided, 1 agreed, 2 refused. */
  status: number
}

/** Hours of a venue that somebody has booked. */
export interface Booking {
  venue: Venue
  date: string
  sessionIds: string[]
  holderId: string
  order: Order
  /** The holder would give some away. */
  isOpen: boolean
  negotiation?: Negotiation
  /** Both sides can still read how the holder has decided, the latest first. */
  refused: Negotiation[]
}

interface Hours {
  sessionId: string
  name: string
  start: number
  duration: number
}

/** Long enough for its holder to give some of it away. */
export const evening: Hours = { sessionId: '18', name: '晚场', start: 18, duration: 4 }

/** A day has single hours, and the evening as a whole. */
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
export const costOf = ({ price }: Venue, { duration }: Hours) => Math.round(price * duration * 100) / 100

export function dayAfterToday(days: number) {
  const now = new Date()
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + days).toLocaleDateString('sv')
}

/** The next four weeks, closed on one day of each. */
export const daysOf = ({ id }: Venue) =>
  Array.from({ length: 28 }, (_, index) => ({
    date: dayAfterToday(index),
    sessionDetails: index % 7 === 2 ? [] : [{}],
    zoneId: id,
  }))

/** What both kinds of orders show. */
export const shownOf = (venue: Venue, date: string, sessions: Hours[]) => ({
  zoneId: venue.id,
  zoneName: venue.name,
  img: infoOf(venue).img,
  zZoneInfo: infoOf(venue),
  showSessionNameList: sessions.map((session) => `${date} ${timeOf(session)}`),
})

const orderType = 30
const knownHolder = '13900000000'
/** The number of the booking whose evening another user can take over a part of. */
const openOrderNo = '202612013000000099'

function openEvening(world: World): Booking {
  const [venue, date] = [venues[2], dayAfterToday(1)]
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
  return {
    venue,
    date,
    sessionIds: [evening.sessionId],
    holderId: knownHolder,
    order,
    isOpen: true,
    refused: [],
  }
}

export const bookingsOf = inWorld((world: World): Booking[] => [openEvening(world)])

export const findBooking = (world: World, venue: Venue, date: string, sessionId: string) =>
  bookingsOf(world).find(
    (booking) => booking.venue === venue && booking.date === date && booking.sessionIds.includes(sessionId),
  )

/** The booking of an evening of which the user could take over a part. */
export function openBooking({ world, user }: Call, venue: Venue, date: string) {
  const booking = findBooking(world, venue, date, evening.sessionId)
  const isOffered = booking?.isOpen && booking.order.payTime && !booking.negotiation
  return isOffered && booking.holderId !== user?.userId ? booking : undefined
}

/** Neighbours have some hours of every day. */
const isTaken = (venue: Venue, date: string, { start }: Hours) =>
  (start * 3 + Number(date.slice(-2)) + Number(venue.id)) % 5 === 0

const hasBegun = (date: string, { start }: Hours) =>
  date === dayAfterToday(0) && start <= new Date().getHours()

export function isFree(world: World, venue: Venue, date: string, session: Hours) {
  const isOpen = daysOf(venue).some((day) => day.date === date && day.sessionDetails.length)
  const isBooked = !!findBooking(world, venue, date, session.sessionId) || isTaken(venue, date, session)
  return isOpen && !isBooked && !hasBegun(date, session)
}

/** The sessions of a day as the caller can book them. */
export const sessionsFor = (call: Call, venue: Venue, date: string) =>
  sessionsOfDay.map((session) => {
    const booking = findBooking(call.world, venue, date, session.sessionId)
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
