/*
 * Ties orders to the activities they were placed for, and derives participants, joined activities,
 * refund reviews and cancellations from them. Sign-ups come from two sources: a map per world from
 * order to user id, which starts with sample participants and grows with `signUp`, and the orders
 * kept for each person. `allSignUps` merges both, and whatever concerns a whole activity goes
 * through that merged list. An order carries copies of the activity's shown fields, so an edited
 * activity has to be followed by `renewOrders`.
 */
import { isNeighbour, neighbours, peopleOf } from '../account/people.ts'
import { announce } from '../feed/feedMessages.ts'
import { askForRefund, callOff, isCalledOff, newOrder, payOrder } from '../orders/order.ts'
import { ordersOf } from '../orders/orders.ts'
import { orderResponse, placeOrder } from '../orders/placeOrder.ts'
import { take } from '../orders/takes.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { creditProvider } from '../wallet/wallet.ts'
import { inWorld, type World } from '../world.ts'
import { activitiesOf, Kind, type Activity, type Session, type Ticket } from './sampleActivities.ts'
import { shownOf, ticketDetails } from './ticketDetails.ts'

const orderType = 1

/**
 * Gives the first three neighbours 1, 2 and 3 places in the first session of activity 1, which
 * must exist with a session and a ticket. The first two then ask for a refund, so the organiser
 * has requests to review, and the third stays paid.
 */
const signUpsOf = inWorld((world) => {
  const activity = activitiesOf(world).find(({ id }) => id === '1')!
  const [session] = activity.sessions
  const [ticket] = session.tickets
  return new Map(
    neighbours.slice(0, 3).map(({ userId }, index) => {
      const peoples = index + 1
      const amount = ticket.price * peoples
      const order = newOrder({
        type: orderType,
        totalAmount: amount,
        payAmount: amount,
        isRefundReviewed: true,
        details: ticketDetails(activity, session, ticket, peoples),
        returns: [() => void (ticket.left += peoples)],
      })
      // Payment comes first, because a refund is asked for on a paid order.
      payOrder(order)
      if (index < 2) askForRefund(order)
      return [order, userId]
    }),
  )
})

/** Includes the sample orders, which are created on first use. */
export function allSignUps(world: World) {
  // Works on a copy, so that the orders added below don't end up in the world's own map. The order
  // object is the key, so one found in both sources appears once.
  const signUps = new Map(signUpsOf(world))
  for (const user of peopleOf(world).values())
    for (const order of ordersOf(world, user)) if (order.details.sessionId) signUps.set(order, user.userId)
  return [...signUps].map(([order, userId]) => ({ order, userId }))
}

const signUpsFor = (world: World, { id }: Activity) =>
  allSignUps(world).filter(({ order }) => order.details.activityId === id)

/**
 * Counts the caller's places from the map alone, leaving out orders that were called off: orders
 * for 2 and 1 places give 3. Without a signed-in user nothing matches and the sum is 0.
 */
export const placesOf = ({ world, user }: Call, { id }: Activity) =>
  [...signUpsOf(world)]
    .filter(
      ([order, userId]) => userId === user?.userId && order.details.activityId === id && !isCalledOff(order),
    )
    .reduce((sum, [{ details }]) => sum + Number(details.peoples), 0)

/**
 * Status 1 is unpaid and doesn't count as joined.
 */
const joinedBy = (call: Call) =>
  ordersOf(call.world, signedIn(call)).filter(
    (order) => order.type === orderType && order.status > 1 && !isCalledOff(order),
  )

export const hasJoined = (call: Call, activity: Activity) =>
  joinedBy(call).some(({ details }) => details.activityId === activity.id)

export function signUp(call: Call, activity: Activity, session: Session, ticket: Ticket) {
  const user = signedIn(call)
  const peoples: number = call.body.peoples
  // Checked before `placeOrder`, so a refused sign-up takes no places and leaves no order.
  if (activity.isCalledOff) throw new Refusal(500, '活动已取消')
  const isVoluntary = activity.kind === Kind.publicWelfare
  // Public welfare activities cost nothing. Other totals are rounded to two decimals, because 0.1
  // * 3 would otherwise be 0.30000000000000004 instead of 0.3.
  const order = placeOrder(call, {
    type: orderType,
    totalAmount: isVoluntary ? 0 : Math.round(ticket.price * peoples * 100) / 100,
    coupons: call.body.couponOrderNos,
    details: ticketDetails(activity, session, ticket, peoples),
    // Neighbours can't sign in to review a refund.
    isRefundReviewed: !isNeighbour(activity.organiser),
    onPaid: (order) => creditProvider(call.world, order, activity.organiser, '活动', activity.name),
    takes: [take(ticket, 'left', peoples, '余票不足，请减少人数或选择其他票档')],
  })
  // Reached only when `placeOrder` didn't throw, so refused orders are never listed as sign-ups.
  signUpsOf(call.world).set(order, user.userId)
  return orderResponse(order)
}

/**
 * Overwrites the copied name, picture, time and place in each order of the activity. Orders whose
 * session is no longer found keep their old details.
 */
export function renewOrders(world: World, activity: Activity) {
  for (const { order } of signUpsFor(world, activity)) {
    const session = activity.sessions.find(({ sessionId }) => sessionId === order.details.sessionId)
    if (session) Object.assign(order.details, shownOf(activity, session))
  }
}

export function callOffActivity(world: World, activity: Activity) {
  // Set first, since `signUp` looks at this flag to turn new participants away.
  activity.isCalledOff = true
  const [unpaid, usable, refunding] = [1, 2, 6]
  for (const { userId, order } of signUpsFor(world, activity)) {
    // Orders that are already cancelled or refunded are skipped, so their holders get no message.
    if (![unpaid, usable, refunding].includes(order.status)) continue
    // Money goes back only if some was paid: a paid order of 20 ends at 7, while an unpaid or free
    // one ends at 0 and gets the title without the refund.
    const isRefunded = order.status !== unpaid && order.payAmount > 0
    callOff(order, isRefunded ? 7 : 0)
    announce(world, userId, {
      title: isRefunded ? '您报名的活动已取消，费用已退回' : '您报名的活动已取消',
      content: activity.name,
      linkurl: `vorneluser://page/orderDetailOfActivity?orderNo=${order.orderNo}`,
    })
  }
}

/**
 * `businessType` is the activity's kind, as copied into the order by `ticketDetails`.
 */
export const bookedInCommunity = (call: Call, communityId: string, businessType: number) =>
  joinedBy(call).filter(
    ({ details }) => details.communityId === communityId && details.businessType === businessType,
  )

/**
 * Sorts by comparing `createTime` as text, latest first. Each user id must be known to `peopleOf`,
 * because the lookup has no fallback.
 */
export const participantsOf = (call: Call, activity: Activity, states: number[]) =>
  signUpsFor(call.world, activity)
    .filter(({ order }) => states.includes(order.status))
    .sort((one, other) => other.order.createTime.localeCompare(one.order.createTime))
    .map(({ userId, order }) => {
      const { nickName, avatarUrl, phone } = peopleOf(call.world).get(userId)!
      const { orderNo, createTime: addTime, payAmount: price, status: orderStatus } = order
      return { nickName, avatarUrl, mobile: phone, orderNo, addTime, price, orderStatus }
    })

/** `checkState` 1 grants the refund, 2 refuses it. */
export function reviewRefund({ world, body }: Call) {
  const found = allSignUps(world).find(({ order }) => order.orderNo === body.orderNo)
  // An unknown order number is refused here too, because `undefined` isn't 6.
  if (found?.order.status !== 6) throw new Refusal(500, '该退款已处理')
  if (body.checkState === 1) callOff(found.order, 7)
  else found.order.status = 2
}
