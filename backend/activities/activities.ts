/*
 * Serves the lists, details, sessions, tickets and sign-ups of activities, and a web page for
 * sharing one. The list routes pass a condition to listOf, which applies it to the world's
 * activities, pages the result and turns it into responses. Routes for a single activity go
 * through find, which refuses unknown ids. Signing up and refunds are delegated to signUps, and
 * the routes for writing and check-in are merged in here.
 */
import type { Feature } from '../feature.ts'
import { sharedPage } from '../app/webPages.ts'
import { postsOf } from '../feed/samplePosts.ts'
import { pageOf, Refusal, signedIn, type Call, type Handler } from '../routes.ts'
import type { World } from '../world.ts'
import { responseOf, hasEnded, sessionResponse, ticketResponse, ticketsOf } from './activityResponses.ts'
import { checkInRoutes } from './checkIn.ts'
import { activitiesOf, Kind, type Activity } from './sampleActivities.ts'
import { hasJoined, participantsOf, reviewRefund, signUp } from './signUps.ts'
import { writingRoutes } from './writing.ts'

/** Finds an activity by its own id, or by "a" and the id of a post that names it. */
function find(world: World, id: string) {
  // For "a12" this is the activity name given in post 12. It is undefined if no post fits, and
  // then only the id can match below.
  const named = postsOf(world).find((post) => `a${post.id}` === id)?.activity
  // The first match wins. Names repeat among the neighbours' activities, so a name leads to the
  // earliest in the world's list.
  const activity = activitiesOf(world).find((activity) => activity.id === id || activity.name === named)
  if (!activity) throw new Refusal(500, '活动不存在')
  return activity
}

/**
 * A missing field doesn't restrict the search; isFound fills in the defaults.
 */
interface Search {
  activityName?: string
  queryDate?: string
  /**
   * One of the Kind numbers, perhaps as text, or -1 for any kind.
   */
  businessType?: number | string
  /** 1: free, 0: with a price, -1: either. */
  free?: number
  /**
   * Limits the search to activities organised by this user.
   */
  userId?: string
  /**
   * Activities without a community are open to all and match any value here.
   */
  communityId?: string
}

/**
 * The Swedish locale writes dates as 2026-03-09, the form of queryDate. Only the day on which a
 * session starts counts, in local time.
 */
const takesPlaceOn = (day: string) => (activity: Activity) =>
  activity.sessions.some(({ start }) => start.toLocaleDateString('sv') === day)

function isFound(activity: Activity, search: Search) {
  const { activityName = '', queryDate = '', businessType = -1, free = -1, userId, communityId } = search
  // The price of voluntary work is in service hours, so the river clean-up with 2.5 counts as
  // free. Otherwise a single ticket with a price makes the activity a paid one.
  const isFree = ticketsOf(activity).every(({ price }) => !price) || activity.kind === Kind.publicWelfare
  return (
    activity.name.includes(activityName) &&
    (!queryDate || takesPlaceOn(queryDate)(activity)) &&
    (Number(businessType) === -1 || activity.kind === Number(businessType)) &&
    (free === -1 || isFree === (free === 1)) &&
    (!userId || activity.organiser === userId) &&
    (!communityId || !activity.communityId || activity.communityId === communityId)
  )
}

const listOf =
  (matches: (activity: Activity, call: Call) => boolean): Handler =>
  (call) => {
    // Called-off activities are removed before paging, so they neither appear nor leave gaps in a
    // page.
    const found = activitiesOf(call.world).filter(
      (activity) => !activity.isCalledOff && matches(activity, call),
    )
    const page = pageOf(found, call.body)
    return { ...page, list: page.list.map((activity) => responseOf(call, activity)) }
  }

/**
 * Values of activitySearchState in myJoin. Other values ask for activities that haven't ended.
 */
const [all, ended] = [-1, 9]

export const activities: Feature = {
  routes: {
    ...writingRoutes,
    'GET /v2/activity/getActivityType': () => [
      { description: '邻里活动', type: Kind.ordinary },
      { description: '公益活动', type: Kind.publicWelfare },
      { description: '社区活动', type: Kind.community },
    ],
    'POST /v2/activity/pageCourseList': listOf((activity, { body }) => isFound(activity, body.query ?? {})),
    'POST /v2/activity/pageIndex': listOf((activity) => !hasEnded(activity)),
    'POST /v2/activity/page': listOf(
      (activity, call) =>
        activity.organiser === signedIn(call).userId && isFound(activity, call.body.query ?? {}),
    ),
    'POST /v2/activity/pageUnions': listOf(({ unionsId }, { body }) => {
      const query: { unionsId?: string } = body.query
      // Without the first check, a request lacking unionsId would match the activities that belong
      // to no union, since undefined equals undefined.
      return !!unionsId && unionsId === query.unionsId
    }),
    'POST /v2/activity/myJoin': listOf((activity, call) => {
      // Splits the state off, because isFound doesn't know it; the remaining fields form an
      // ordinary search.
      const { activitySearchState: state, ...search } = call.body.query as Search & {
        activitySearchState: number
      }
      // With -1 the first part is true for any activity. With 9 both sides must be true, so ended
      // ones remain; with 2, for example, both must be false, so running and future ones remain.
      const isInState = state === all || hasEnded(activity) === (state === ended)
      return hasJoined(call, activity) && isInState && isFound(activity, search)
    }),
    'POST /v2/activity/info': (call) => responseOf(call, find(call.world, call.body.id)),
    'POST /v2/activity/session/listByActivityId': ({ world, body }) => {
      const activity = find(world, body.activityId)
      return activity.sessions.map((session, index) => sessionResponse(activity, session, index))
    },
    'POST /v2/activity/ticket/listBySessionId': ({ world, body }) => {
      // The request names no activity, so the sessions of all activities are searched. An unknown
      // session gives undefined.
      const sessions = activitiesOf(world).flatMap(({ sessions }) => sessions)
      return sessions.find(({ sessionId }) => sessionId === body.sessionId)?.tickets.map(ticketResponse)
    },
    'POST /v2/activity/order/createOrder': (call) => {
      const { activityId, sessionId, ticketId } = call.body
      const activity = find(call.world, activityId)
      // The session is sought within the activity and the ticket within the session, so ids that
      // don't belong together are refused. Activity "1", session "1-1" and ticket "1-1-1" fit.
      const session = activity.sessions.find((session) => session.sessionId === sessionId)
      const ticket = session?.tickets.find(({ id }) => id === ticketId)
      if (!session || !ticket) throw new Refusal(500, '票档不存在')
      return signUp(call, activity, session, ticket)
    },
    'POST /v2/activity/order/usersByActivityId': (call) => {
      const { activityId, orderStatusArr } = call.body.query as {
        activityId: string
        orderStatusArr: number[]
      }
      // Returns the bare list of the page, without the paging data that the other lists carry.
      return pageOf(participantsOf(call, find(call.world, activityId), orderStatusArr), call.body).list
    },
    'POST /v2/activity/order/refundApplyAudit': reviewRefund,
    ...checkInRoutes,
    'GET /web/activity': (call) => {
      const activity = find(call.world, call.query.id)
      const { id, name, content, place, kind } = activity
      const { showFormatTime, price } = responseOf(call, activity)
      // The Set drops a part of the address that repeats another, and the filter drops empty ones:
      // the square becomes "中心广场 澄川路 846 号". The price is that of the first ticket; voluntary work
      // shows as free because its number means hours.
      const facts = {
        时间: showFormatTime,
        地点: [...new Set([place.name, place.address, place.detailAddress])].filter(Boolean).join(' '),
        价格: price && kind !== Kind.publicWelfare ? `￥${price}/人` : '免费',
      }
      return sharedPage(name, facts, content, `/courseDetail?id=${id}`)
    },
  },
  links: {
    活动: '/course',
    搜索活动: '/activitySearch',
    分步发布活动: '/customPublishCourse',
    用模板发布活动: '/customPublishCourse?type=template',
    活动签到: '/api/web/checkIn',
    活动验证码:
      '/courseQrCode?orderNo=202612010100000002&code=846317&joinNumber=2&activityTitle=周末亲子陶艺体验',
  },
}
