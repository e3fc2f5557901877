/*
 * Publishes, edits and cancels activities and keeps each user's drafts. `activityOf` checks the
 * editor's body and turns it into an activity with one session and one ticket; `publish` adds the
 * result to the world, while `change` merges it into the existing activity. Drafts store the body
 * unchecked, so they may be incomplete until they are published. Edits and cancellations pass
 * through `findOwn` and then reach the existing orders by way of signUps.ts.
 */
import { peopleOf, type User } from '../account/people.ts'
import { venues } from '../booking/sampleVenues.ts'
import { pageOf, Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { eachInWorld } from '../world.ts'
import { isRunBy } from './activityResponses.ts'
import { activitiesOf, centre, Kind, type Activity } from './sampleActivities.ts'
import { callOffActivity, renewOrders } from './signUps.ts'

/**
 * The body as the editors send it, also used for drafts. Empty strings and nulls are therefore
 * normal here, and numbers may arrive as text.
 */
interface Written {
  id?: string
  draftId?: string
  activityName: string
  activityContent: string
  activityImgArr: string[]
  peoples: number | ''
  price: number | string | null
  startTime: string | number | null
  endTime: string | number | null
  zone: Record<string, string> | null
  zoneId: string | null
  businessType?: number
  unionsId?: string
  communityIds?: string[]
}

const draftsOf = eachInWorld((): Written[] => [])
/**
 * Returns the stored array itself, so callers add and remove drafts in place.
 */
const own = (call: Call) => draftsOf(call.world, signedIn(call).userId)

/**
 * Shared by activities, with prefix p, and drafts, with prefix d, across all worlds: p1 may be
 * followed by d2.
 */
let lastId = 0

function findDraft(call: Call) {
  const draft = own(call).find(({ id }) => id === call.body.id)
  if (!draft) throw new Refusal(500, '草稿不存在')
  return draft
}

/** One editor sends seconds, the other milliseconds. */
const dateOf = (time: string | number) => new Date(Number(time) * (String(time).length > 10 ? 1 : 1000))

/**
 * Full web addresses stay as they are. `picture/a` becomes `/api/picture/a`, and any other name,
 * such as `b.jpg`, becomes `/api/qiniu/files/b.jpg`.
 */
function addressOf(picture: string) {
  if (/^https?:/.test(picture)) return picture
  return picture.startsWith('picture/') ? `/api/${picture}` : `/api/qiniu/files/${picture}`
}

/**
 * Throws before it returns anything, so callers must call it before they change stored data. The
 * organiser is a parameter because the editing user may be someone else.
 */
function activityOf(call: Call, id: string, organiser: User): Activity {
  const written = call.body as unknown as Written
  const { activityName, startTime, endTime } = written
  const places = Number(written.peoples)
  const venue = venues.find(({ id }) => id === written.zoneId)
  if (!activityName.trim()) throw new Refusal(500, '请填写活动标题')
  if (!startTime || !endTime) throw new Refusal(500, '请选择活动时间')
  // An empty field becomes 0 and other text NaN, and both are refused here.
  if (!places) throw new Refusal(500, '请填写活动人数')
  return {
    id,
    name: activityName,
    content: written.activityContent,
    pictures: written.activityImgArr.map(addressOf),
    kind: written.businessType ?? Kind.ordinary,
    communityId: written.communityIds?.[0],
    unionsId: written.unionsId,
    organiser: organiser.userId,
    place: venue ? { ...centre, name: venue.name, detailAddress: venue.name } : (written.zone ?? {}),
    zoneId: venue?.id,
    limit: -1,
    phone: organiser.phone,
    sessions: [
      {
        sessionId: `${id}-1`,
        sessionName: '全天',
        start: dateOf(startTime),
        end: dateOf(endTime),
        tickets: [{ id: `${id}-1-1`, name: '报名', price: Number(written.price) || 0, places, left: places }],
      },
    ],
  }
}

function publish(call: Call) {
  // The Swedish locale writes `2027-01-20 15:00:00`, which sorts by time when compared as text.
  const createTime = new Date().toLocaleString('sv')
  const activity = { ...activityOf(call, `p${++lastId}`, signedIn(call)), createTime }
  activitiesOf(call.world).unshift(activity)
  // Comes last, so a refused activity keeps its draft. Without a `draftId` nothing is removed.
  removeDrafts(call, [(call.body as unknown as Written).draftId])
  return activity.id
}

/**
 * Gives the same refusal for an unknown id and for an activity that the caller doesn't run.
 */
function findOwn(call: Call, id: string) {
  signedIn(call)
  const activity = activitiesOf(call.world).find((one) => one.id === id && isRunBy(call, one))
  if (!activity) throw new Refusal(500, '活动不存在')
  return activity
}

/** Keeps the session and the ticket, because existing orders refer to them. */
function change(call: Call) {
  const activity = findOwn(call, call.body.id)
  // The original organiser is passed on, so an edit by another manager changes neither the owner
  // nor the phone number.
  const organiser = peopleOf(call.world).get(activity.organiser)!
  // Sessions are split off because assigning them with the rest would replace the objects that are
  // to be kept.
  const { sessions, ...written } = activityOf(call, activity.id, organiser)
  const [{ start, end, tickets }] = sessions
  const [{ price, places }] = tickets
  const [session] = activity.sessions
  const [ticket] = session.tickets
  Object.assign(activity, written)
  Object.assign(session, { start, end })
  // The places already taken stay taken: 20 places with 5 left, raised to 25, give 5 + 25 - 20 =
  // 10. `left` is computed before the assignment overwrites the old `places`.
  Object.assign(ticket, { price, places, left: ticket.left + places - ticket.places })
  // Must follow the assignments, as it copies the new values into the orders.
  renewOrders(call.world, activity)
}

const cancel = (call: Call) => callOffActivity(call.world, findOwn(call, call.query.id))

function removeDrafts(call: Call, ids: (string | undefined)[]) {
  const drafts = own(call)
  // Empties and refills the same array, because that is the one stored for the user. The filter
  // runs before `splice` removes anything.
  drafts.splice(0, drafts.length, ...drafts.filter(({ id }) => !ids.includes(id)))
}

/**
 * `slice(5, 16)` cuts `2027-01-20 15:00:00` down to `01-20 15:00`. A draft without a start time
 * shows an empty string.
 */
const rowOf = (draft: Written) => ({
  id: draft.id,
  activityName: draft.activityName,
  activityImg: draft.activityImgArr.join(','),
  showTime: draft.startTime ? dateOf(draft.startTime).toLocaleString('sv').slice(5, 16) : '',
})

const template = {
  templatId: '1',
  name: '邻里生日会',
  summary: '一起布置、切蛋糕、玩游戏，适合十到二十人。文案和海报都已经准备好，改一改时间地点就能发布。',
  type: 1,
  title: '这个月的寿星们，一起过生日吧',
  imageUrl: ['/api/picture/750x500-template'],
  content: '布置、蛋糕和游戏都已备好，欢迎带上家人。\n每位请准备一份不超过二十元的小礼物，现场交换。',
  contentImage: 'picture/750x500-template-1,picture/750x500-template-2',
  contentImageUrl: ['/api/picture/750x500-template-1', '/api/picture/750x500-template-2'],
}

export const writingRoutes: Routes = {
  'POST /v2/activity/save': publish,
  'POST /v2/activity/update': change,
  'GET /v2/activity/cancel': cancel,
  'POST /v2/activity/template': () => template,
  'POST /v2/activity/draft/page': (call) => pageOf(own(call).map(rowOf), call.body),
  'POST /v2/activity/draft/detail': (call) => {
    const draft = findDraft(call)
    return { ...draft, zoneName: venues.find(({ id }) => id === draft.zoneId)?.name }
  },
  'POST /v2/activity/draft/save': (call) => {
    const id = `d${++lastId}`
    // `id` comes after the spread, so it wins over an id in the body.
    own(call).unshift({ ...(call.body as unknown as Written), id })
  },
  'POST /v2/activity/draft/update': (call) => void Object.assign(findDraft(call), call.body),
  'POST /v2/activity/draft/delete': (call) => {
    removeDrafts(call, call.body.ids)
    return true
  },
}
