/*
 * Lets users search venues, see their hours and book sessions of a day. `book` checks the chosen
 * sessions and the price, places an order and then records a booking that refers to it. The same
 * endpoint hands over to `takeOver` when the body has `confer_flag`. Whether a session is free,
 * what it costs and which days exist is decided in hours.ts.
 */
import type { Feature } from '../feature.ts'
import { isCalledOff } from '../orders/order.ts'
import { orderResponse, placeOrder } from '../orders/placeOrder.ts'
import { pageOf, Refusal, signedIn, type Call } from '../routes.ts'
import {
  newBooking,
  bookingsOf,
  costOf,
  daysOf,
  isFree,
  sessionsFor,
  sessionsOfDay,
  shownOf,
} from './hours.ts'
import { negotiationRoutes, takeOver } from './negotiations.ts'
import { infoOf, venues } from './sampleVenues.ts'

/**
 * Refuses an unknown id, so callers can rely on getting a venue.
 */
function find(id: string) {
  const venue = venues.find((venue) => venue.id === id)
  if (!venue) throw new Refusal(500, '空间不存在')
  return venue
}

function search({ body }: Call) {
  // Defaults come first, so a field missing from the query, or a missing query, puts no limit on
  // the search.
  const { scene, peoples, date, name } = {
    scene: 0,
    peoples: '',
    date: '',
    name: '',
    ...(body.query as object),
  }
  // `10,20` means 10 to 20 people, both included, and needs both numbers. An empty string allows
  // any size.
  const [least, most] = peoples ? peoples.split(',').map(Number) : [0, Infinity]
  // Scene 0 matches every venue, as does an empty name. With a date, the venue must have at least
  // one session on that day.
  const found = venues.filter(
    (venue) =>
      (!scene || venue.scene === scene) &&
      venue.maxPeople >= least &&
      venue.maxPeople <= most &&
      venue.name.includes(name) &&
      (!date || daysOf(venue).some((day) => day.date === date && day.sessionDetails.length)),
  )
  return pageOf(found.map(infoOf), body)
}

function book(call: Call) {
  const { world, body } = call
  const { userId } = signedIn(call)
  const venue = find(body.zoneId)
  const date: string = body.currentDate
  const sessionIds: string[] = body.sessionIds
  // Keeps the day's own order whatever order the ids came in, and drops ids that match no session.
  // If none remain, the booking is refused.
  const sessions = sessionsOfDay.filter(({ sessionId }) => sessionIds.includes(sessionId))
  if (!sessions.length) throw new Refusal(500, '请选择预订时段')
  // One taken session refuses the whole booking; there are no partial ones.
  if (!sessions.every((session) => isFree(world, venue, date, session))) {
    throw new Refusal(500, '所选时段已被预订，请重新选择')
  }
  // Rounded to two decimals because the next check is an exact comparison: costs of 0.1 and 0.2
  // add up to 0.30000000000000004, which wouldn't equal an amount of 0.3.
  const totalAmount =
    Math.round(sessions.reduce((sum, session) => sum + costOf(venue, session), 0) * 100) / 100
  if (totalAmount !== body.amount) throw new Refusal(500, '价格已变更，请重新选择')

  const { name, mobile, note } = body
  const order = placeOrder(call, {
    type: 30,
    totalAmount,
    details: {
      ...shownOf(venue, date, sessions),
      conferFlag: 0,
      note,
      userInfo: { invoice: body.invoice ? 1 : 0, name, mobile, note },
    },
  })
  const isOpen = !!body.confer
  // Recorded only after `placeOrder` succeeds, so a refused order leaves no booking behind.
  bookingsOf(world).push(newBooking(world, { venue, date, sessionIds, holderId: userId, order, isOpen }))
  return orderResponse(order)
}

/**
 * Ids follow from the position, 7 to 11 for these five, so inserting a term shifts the ids after
 * it.
 */
const terms = [
  ['1', '预订与付款', '预订以付款成功为准。下单后十五分钟内未付款，所选时段会自动释放，供其他邻居预订。'],
  [
    '1',
    '取消与退款',
    '开始前二十四小时以上取消的，全额退款；二十四小时以内取消的，不予退款。因天气、停电等原因无法使用的，由平台联系您改期或全额退款，退款一般在三个工作日内原路退回。',
  ],
  ['1', '接受商议', '勾选“接受商议”后，其他邻居可以电话联系您，商议使用您预订的部分时段。'],
  ['2', '场地使用', '请爱护场地和设备，使用后将桌椅复位并带走垃圾。损坏设备的，按实际价格赔偿。'],
  ['2', '安全须知', '场内禁止吸烟、明火和存放易燃物品。带孩子的家长请全程看护。'],
].map(([type, title, content], index) => ({ termId: String(index + 7), type, title, content }))

export const booking: Feature = {
  routes: {
    ...negotiationRoutes,
    'POST /v2/zone/page': search,
    'POST /v2/zone/list': () => venues.map(({ id, name }) => ({ id, name })),
    'POST /v2/zone/info': ({ body }) => infoOf(find(body.id)),
    'POST /v2/zone/business/daily/list': ({ body }) => daysOf(find(body.zoneId)),
    'POST /v2/zone/sessionCheckList': (call) => sessionsFor(call, find(call.body.id), call.body.date),
    'POST /v2/zone/bookList': (call) => {
      const { userId } = signedIn(call)
      // Only bookings that were paid and not called off count.
      const own = bookingsOf(call.world).filter(
        ({ holderId, order }) => holderId === userId && order.payTime && !isCalledOff(order),
      )
      // The set compares venue objects, so two bookings of the same venue give one entry.
      return [...new Set(own.map(({ venue }) => venue))].map(({ id, name }) => ({ id, name }))
    },
    'POST /v2/zone/order/terms': () => terms,
    'POST /v2/zone/order/createOrder': (call) => (call.body.confer_flag ? takeOver(call) : book(call)),
  },
  links: {
    空间列表: '/zoneList',
    空间详情: '/zoneDetail?zoneId=3',
  },
}
