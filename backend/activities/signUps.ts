import { neighbours, peopleOf, type User } from '../account/people.ts'
import { askForRefund, callOff, newOrder, payOrder, type Order } from '../orders/order.ts'
import { timeOf } from '../days.ts'
import { ordersOf } from '../orders/orders.ts'
import { answerTo, placeOrder } from '../orders/placeOrder.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { passOn } from '../wallet/wallet.ts'
import { inWorld } from '../world.ts'
import { Kind, type Activity, type Session, type Ticket } from './sampleActivities.ts'

const orderType = 1

/** Somebody who takes part, with the order that says so. */
interface SignUp {
  activity: string
  userId: string
  peoples: number
  order: Order
}

const signUpsOf = inWorld((): SignUp[] =>
  neighbours.slice(0, 3).map(({ userId }, index) => {
    const [totalAmount, peoples] = [38 * (index + 1), index + 1]
    const order = newOrder({ type: orderType, totalAmount, payAmount: totalAmount, isRefundReviewed: true })
    payOrder(order)
    if (index < 2) askForRefund(order)
    return { activity: '1', userId, peoples, order }
  }),
)

/** An order that was called off takes no place. */
const isOver = ({ status }: Order) => [0, 7, 8].includes(status)

const isFor =
  (activity: Activity, { userId }: Pick<User, 'userId'>) =>
  (signUp: SignUp) =>
    signUp.activity === activity.id && signUp.userId === userId

/** How many people the caller has signed up. */
export const placesOf = ({ world, user }: Call, activity: Activity) =>
  user
    ? signUpsOf(world)
        .filter(isFor(activity, user))
        .filter(({ order }) => !isOver(order))
        .reduce((sum, { peoples }) => sum + peoples, 0)
    : 0

/** Whether the caller takes part, also by one of the orders that everybody has from the start. */
export const hasJoined = (call: Call, activity: Activity) =>
  ordersOf(call.world, signedIn(call)).some(
    ({ type, status, details }) =>
      type === orderType && details.activityId === activity.id && ![0, 1, 7, 8].includes(status),
  )

export function signUp(call: Call, activity: Activity, session: Session, ticket: Ticket) {
  const user = signedIn(call)
  const peoples: number = call.body.peoples
  if (ticket.places - ticket.taken < peoples) throw new Refusal(500, '余票不足，请减少人数或选择其他票档')
  const isVoluntary = activity.kind === Kind.publicWelfare
  const order = placeOrder(call, {
    type: orderType,
    totalAmount: isVoluntary ? 0 : Math.round(ticket.price * peoples * 100) / 100,
    coupons: call.body.couponOrderNos,
    details: {
      activityId: activity.id,
      activityName: activity.name,
      activityImg: activity.pictures[0],
      holdingTime: timeOf(session),
      sessionId: session.sessionId,
      sessionName: session.sessionName,
      ticketId: ticket.id,
      zoneName: activity.place.name,
      zone: activity.place,
      peoples,
      enabledRefund: isVoluntary ? 0 : 1,
      businessType: activity.kind,
      communityId: activity.communityId,
    },
    isRefundReviewed: true,
    onPaid: (order) => passOn(call.world, order, activity.organiser, '活动', activity.name),
    giveBack: () => (ticket.taken -= peoples),
  })
  ticket.taken += peoples
  signUpsOf(call.world).push({ activity: activity.id, userId: user.userId, peoples, order })
  return answerTo(order)
}

/** What the caller has booked of what their community offers. */
export const bookedInCommunity = (call: Call, communityId: string, businessType: number) =>
  ordersOf(call.world, signedIn(call)).filter(
    ({ type, status, details }) =>
      type === orderType &&
      ![0, 1, 7, 8].includes(status) &&
      details.communityId === communityId &&
      details.businessType === businessType,
  )

/** Those whose orders are in one of the states, the newest first. */
export const participantsOf = (call: Call, activity: Activity, states: number[]) =>
  signUpsOf(call.world)
    .filter(({ activity: id, order }) => id === activity.id && states.includes(order.status))
    .reverse()
    .map(({ userId, order }) => {
      const { nickName, avatarUrl, phone } = peopleOf(call.world).get(userId)!
      const { orderNo, createTime: addTime, payAmount: price, status: orderStatus } = order
      return { nickName, avatarUrl, mobile: phone, orderNo, addTime, price, orderStatus }
    })

/** The organiser grants a refund (1) or refuses it (2). */
export function reviewRefund({ world, body }: Call) {
  const found = signUpsOf(world).find(({ order }) => order.orderNo === body.orderNo)
  if (found?.order.status !== 6) throw new Refusal(500, '该退款已处理')
  if (body.checkState === 1) callOff(found.order, 7)
  else found.order.status = 2
}
