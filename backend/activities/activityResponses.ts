/*
 * Turns activities, sessions and tickets into the shapes that the app expects. The state, the
 * places left and the time span are derived at each call from the sessions and the clock, so an
 * activity changes from open to full or ended without being updated. hasEnded, ticketsOf and
 * isRunBy are also the common rules for other code that selects or guards activities.
 */
import { peopleOf } from '../account/people.ts'
import { timeOf } from '../days.ts'
import type { Call } from '../routes.ts'
import { unionsOf } from '../unions/sampleUnions.ts'
import { mayManage } from '../unions/unionResponses.ts'
import { Kind, type Activity, type Session, type Ticket } from './sampleActivities.ts'
import { placesOf } from './signUps.ts'

/**
 * Tickets of all sessions in order, so the first is that of the first session.
 */
export const ticketsOf = ({ sessions }: Activity) => sessions.flatMap(({ tickets }) => tickets)
const sum = (tickets: Ticket[], key: 'places' | 'left') =>
  tickets.reduce((sum, ticket) => sum + ticket[key], 0)

/**
 * An activity lasts until its last session is over: one with a morning and an afternoon session
 * still runs in between.
 */
export const hasEnded = ({ sessions }: Activity) => sessions.every(({ end }) => end.getTime() < Date.now())

/**
 * Relies on at least one session and on their order in time, since it takes the start of the first
 * and the end of the last.
 */
export const spanOf = ({ sessions }: Activity) =>
  timeOf({ start: sessions[0].start, end: sessions.at(-1)!.end })

/**
 * The order decides: a called-off or ended activity must not appear as full or open. The film with
 * 60 places and none left gets state 2 like an open one, and differs by showStateCode 5.
 */
function stateOf(activity: Activity) {
  if (activity.isCalledOff) return { state: 9, showState: '已取消', showStateCode: 9 }
  if (hasEnded(activity)) return { state: 9, showState: '已结束', showStateCode: 9 }
  if (sum(ticketsOf(activity), 'left') <= 0) return { state: 2, showState: '已满员', showStateCode: 5 }
  return { state: 2, showState: '报名中', showStateCode: 2 }
}

/**
 * The organiser runs it, and so does whoever may manage the union it belongs to. For an activity
 * without a union only the first condition can hold.
 */
export const isRunBy = (call: Call, { organiser, unionsId }: Activity) =>
  organiser === call.user?.userId ||
  unionsOf(call.world).some((union) => union.id === unionsId && mayManage(call, union))

export function responseOf(call: Call, activity: Activity) {
  const { id, name, content, pictures, kind, organiser, sessions, place, zoneId, limit, phone } = activity
  const tickets = ticketsOf(activity)
  const publisher = peopleOf(call.world).get(organiser)
  // peoples, startTime and endTime describe the first session only, while sumPeoples and soldNum
  // cover all of them. Two sessions with 30 places and 9 left each give peoples 30, sumPeoples 60
  // and soldNum 60 - 18 = 42.
  const [first] = sessions
  return {
    id,
    activityName: name,
    activityContent: content,
    activityImgArr: pictures,
    indexImg: pictures[0],
    businessType: kind,
    price: tickets[0]?.price,
    createTime: activity.createTime,
    createUserId: organiser,
    userId: organiser,
    publisher: { nickName: publisher?.nickName, avatarUrl: publisher?.avatarUrl },
    soldNum: sum(tickets, 'places') - sum(tickets, 'left'),
    sumPeoples: sum(tickets, 'places'),
    maxPeople: limit,
    currentPeoples: placesOf(call, activity),
    peoples: sum(first.tickets, 'places'),
    startTime: first.start.toLocaleString('sv'),
    endTime: first.end.toLocaleString('sv'),
    canCancel: isRunBy(call, activity) && !hasEnded(activity),
    servicePhone: phone,
    shareUrl: `/api/web/activity?id=${id}`,
    shareImg: pictures[0],
    timeFormat: spanOf(activity),
    showFormatTime: spanOf(activity),
    holdingTime: spanOf(activity),
    zone: place,
    zoneName: place.name,
    zoneId,
    cardTypeName: kind === Kind.ordinary && tickets.some(({ price }) => price > 0) ? '邻里卡' : '',
    cardDiscount: '9.5折',
    ...stateOf(activity),
  }
}

/**
 * The index is the position within the activity; the session at 0 is preselected. The price is
 * that of the first ticket, or 0 if there are no tickets.
 */
export const sessionResponse = (activity: Activity, session: Session, index: number) => ({
  activityId: activity.id,
  sessionId: session.sessionId,
  sessionName: session.sessionName,
  holdingTime: timeOf(session),
  isDefault: index === 0,
  price: session.tickets[0]?.price ?? 0,
  remainNumber: sum(session.tickets, 'left'),
})

/**
 * The inventory is cut off at 0, so the app isn't shown a negative number.
 */
export const ticketResponse = ({ id, name, price, left }: Ticket) => ({
  id,
  name,
  price,
  inventory: Math.max(left, 0),
})
