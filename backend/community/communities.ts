/*
 * Serves the community pages by joining sample communities with the activities, courses, notices
 * and tasks they refer to by id. Most routes first find the community named in the request and
 * then look up its references, and an unknown community gives an empty list where a list of its
 * own content is wanted. Bookings and task progress also depend on the calling user.
 */
import { spanOf } from '../activities/activityResponses.ts'
import { activitiesOf, Kind } from '../activities/sampleActivities.ts'
import { bookedInCommunity } from '../activities/signUps.ts'
import { addressOf } from '../app/webPages.ts'
import type { Feature } from '../feature.ts'
import { signedIn, type Call } from '../routes.ts'
import { cardOf } from '../school/courseResponses.ts'
import { enrolmentsOf } from '../school/enrolments.ts'
import { coursesOf } from '../school/sampleCourses.ts'
import { sampleNotices } from './notices.ts'
import { communities } from './sampleCommunities.ts'
import { tasksFor } from './tasks.ts'

/**
 * The search returns entries whose keyword contains the text of the query: 羽毛球 finds the first
 * two.
 */
const keywords = [
  { id: '1', keyword: '羽毛球场', type: 1, url: 'vorneluser://page/zoneDetail?zoneId=1' },
  { id: '2', keyword: '社区羽毛球公益课', type: 2, url: 'vorneluser://page/schoolDetail?id=1' },
  { id: '3', keyword: '我的订单', type: 3, url: 'vorneluser://page/myOrder' },
  { id: '4', keyword: '工会活动报名', type: 4, url: 'vorneluser://page/unionsList' },
]

/**
 * An id in the body wins over one in the query. The result is undefined for an unknown id, so each
 * caller has its own fallback.
 */
const communityOf = ({ body, query }: Call) => {
  const wanted = body?.communityId ?? query.communityId
  return communities.find(({ id }) => id === wanted)
}

/**
 * Gives courses and activities the same outline so that they can share one list. The prefixes a
 * and c keep an activity and a course with the same number apart: the pick { activity: '3' } gets
 * the id 'a3'.
 */
function pickOf(
  { world }: Call,
  { course, activity }: { course?: string; activity?: string },
  index: number,
) {
  const coverImg = `/api/picture/1029x450-pick${index + 1}`
  if (activity) {
    // The ids in the sample picks must exist; a missing activity would make the next line throw.
    const picked = activitiesOf(world).find(({ id }) => id === activity)!
    const { id, name: title } = picked
    const jumpUrl = addressOf(`/courseDetail?id=${id}`)
    return { id: `a${id}`, title, coverImg, timeline: spanOf(picked), type: 1, jumpUrl }
  }
  const card = cardOf(coursesOf(world).find(({ id }) => id === course)!)
  return {
    id: `c${card.id}`,
    title: card.title,
    coverImg,
    consultQuantity: card.consultCount,
    timeline: card.courseFormatTime,
    type: card.state,
    jumpUrl: addressOf(`/schoolDetail?id=${card.id}`),
  }
}

/**
 * Notices come in the order of sampleNotices, not in that of `ids`. A community that was not found
 * passes undefined and gets an empty list.
 */
const noticesOf = (ids: string[] = []) => sampleNotices().filter(({ id }) => ids.includes(id))

/**
 * Decides between the two labels of a booked session: these three statuses show 已结束, and all
 * others 待开始.
 */
const hasEnded = (status: number) => [5, 9, 11].includes(status)

export const community: Feature = {
  routes: {
    'GET /v1/community/queryCommunityInfo': () => communities.map(({ id, name }) => ({ id, name })),
    'GET /v1/community/queryKeywordSearch': ({ query }) =>
      keywords.filter(({ keyword }) => keyword.includes(query.keyword)),
    'GET /v1/community/queryRecommendData': (call) =>
      communityOf(call)?.picks.map((pick, index) => pickOf(call, pick, index)) ?? [],
    'GET /v1/community/queryRecommendCourse': (call) => {
      // Unlike the other routes, this one falls back to the first community, so an unknown id
      // still shows courses.
      const { id } = communityOf(call) ?? communities[0]
      return coursesOf(call.world)
        .filter(({ communityId }) => communityId === id)
        .map(cardOf)
    },
    'GET /v1/community/queryBookedQuantity': (call) => {
      // Counts the bookings of one kind, so that both activity numbers come from the same function
      // as the list of booked orders.
      const countOf = (kind: number) => bookedInCommunity(call, call.query.communityId, kind).length
      return {
        activityQuantity: countOf(Kind.community),
        communityDayQuantity: countOf(Kind.communityDay),
        courseQuantity: enrolmentsOf(call.world, call.user, call.query.communityId).length,
      }
    },
    'POST /v1/community/task/list': (call) =>
      tasksFor(call.world, signedIn(call).userId, communityOf(call)?.tasks ?? []),
    'POST /v1/noticeboard/list': (call) => noticesOf(communityOf(call)?.notices),
    'POST /v1/noticeboard/info': ({ body }) => noticesOf([body.id])[0],
    'POST /v2/activity/order/queryBookedOrderFromCommunity': (call) =>
      bookedInCommunity(call, call.body.communityId, Number(call.body.businessType)).map(
        ({ orderNo, status, details }) => ({
          orderNo,
          id: details.activityId,
          activityName: details.activityName,
          activityImg: details.activityImg,
          holdingTime: details.holdingTime,
          sessionStatusName: hasEnded(status) ? '已结束' : '待开始',
        }),
      ),
  },
  links: { 社区: '/communityHome' },
}
