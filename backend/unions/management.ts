/*
 * Lets organisers and administrators run a union: its texts, rights, members and photo albums.
 * Nearly every handler first fetches the union through a check of the caller's role and then
 * changes the found object in place, so the change is stored without a further step. Handlers for
 * one member share a wrapper that finds both union and member. Creating a union needs just a
 * signed-in user, who becomes its organiser, and the list of rights is open to read.
 */
import { randomUUID } from 'node:crypto'
import { finishStep, Step } from '../community/tasks.ts'
import { pageOf, Refusal, signedIn, type Call, type Handler, type Routes } from '../routes.ts'
import { Auth, Status, unionsOf, type Album, type Member, type Right, type Union } from './sampleUnions.ts'
import { findUnion, mayManage, memberResponse, membershipOf } from './unionResponses.ts'

/**
 * Gate for changes: refuses guests, unknown unions and callers without a managing role, in this
 * order, and returns the stored union itself rather than a copy.
 */
function managed(call: Call, id: unknown) {
  signedIn(call)
  const union = findUnion(call.world, id)
  if (!mayManage(call, union)) throw new Refusal(500, '没有管理权限')
  return union
}

/**
 * The Swedish locale writes "2027-01-06 10:00:00", so the first ten characters are the date.
 */
const now = () => new Date().toLocaleString('sv')

/**
 * Rights that were sent with an id keep it, and new ones get a random one. A missing list counts
 * as empty, which removes the rights of the union when it is saved.
 */
const rightsOf = (sent: Partial<Right>[] = []) =>
  sent.map(({ id, name = '', description = '' }) => ({ id: id ?? randomUUID(), name, description }))

interface SentUnion extends Pick<Union, 'name' | 'communityId' | 'description' | 'icon' | 'licenseImg'> {
  unionsEquityList: Right[]
}

const fieldsOf = ({ name, description, icon, licenseImg, unionsEquityList }: SentUnion) => ({
  name,
  description,
  icon,
  licenseImg,
  rights: rightsOf(unionsEquityList),
})

function createUnion(call: Call) {
  const { userId } = signedIn(call)
  const sent = call.body as unknown as SentUnion
  if (!sent.name) throw new Refusal(500, '请输入工会名称')
  const id = randomUUID()
  // The organiser has to be in the list from the start: `organiserOf` expects to find one, and the
  // role check reads roles from the members.
  const organiser: Member = {
    id: `${id}-${userId}`,
    userId,
    unionsAuth: Auth.organiser,
    status: Status.member,
    joinedDate: now().slice(0, 10),
    userPoint: 0,
  }
  const { communityId } = sent
  unionsOf(call.world).push({
    id,
    communityId,
    createTime: now(),
    members: [organiser],
    albums: [],
    ...fieldsOf(sent),
  })
}

function people(call: Call) {
  const { unionId, status }: { unionId?: string; status?: number } = call.body.query
  const union = managed(call, unionId)
  const rank = (member: Member) => Number(member.unionsAuth)
  // The filter makes a new array, so sorting leaves the stored order alone. Equal points are
  // decided by role: with 0 points each, an organiser (2) comes before an administrator (1).
  const members = union.members
    .filter((member) => member.status === status)
    .sort((a, b) => b.userPoint - a.userPoint || rank(b) - rank(a))
  const page = pageOf(members, call.body)
  return { ...page, list: page.list.map((member) => memberResponse(call.world, union, member)) }
}

/**
 * Wraps a change to one member as a handler. The `id` in the body is that of the membership, such
 * as "3-" plus the user id, not the user id itself. What `change` returns is dropped.
 */
const toMember =
  (change: (member: Member, union: Union, call: Call) => void): Handler =>
  (call) => {
    const union = managed(call, call.body.unionId)
    const member = union.members.find(({ id }) => id === call.body.id)
    if (!member) throw new Refusal(500, '该成员不存在')
    change(member, union, call)
  }

const expel = (member: Member, union: Union) => void union.members.splice(union.members.indexOf(member), 1)

const setAuth = (auth: string) =>
  toMember((member, union, call) => {
    // Stricter than the wrapper, which lets administrators through as well.
    if (membershipOf(call, union)?.unionsAuth !== Auth.organiser)
      throw new Refusal(500, '只有主理人可以设置管理员')
    member.unionsAuth = auth
  })

/**
 * Albums are newest first, so only the first can be from today. If it isn't, a new one goes in
 * front, which keeps that order.
 */
function albumOfToday({ albums }: Union) {
  const isToday = ({ createTime }: Album) => createTime.slice(0, 10) === now().slice(0, 10)
  if (!albums[0] || !isToday(albums[0])) albums.unshift({ id: randomUUID(), createTime: now(), memories: [] })
  return albums[0]
}

export const unionManagementRoutes: Routes = {
  'POST /v2/unions/save': createUnion,
  'POST /v2/unions/update': (call) => {
    Object.assign(managed(call, call.body.id), fieldsOf(call.body as unknown as SentUnion))
  },
  'POST /v2/unionsEquity/list': ({ world, body }) => findUnion(world, body.union_id).rights,
  'POST /v2/unionsEquity/update': (call) => {
    managed(call, call.body.id).rights = rightsOf(call.body.unionsEquityList)
  },
  'POST /v2/unionsUser/managePage': people,
  'POST /v2/unionsUser/audit': toMember((member, union, { world, body }) => {
    if (member.status !== Status.applied) throw new Refusal(500, '该申请已处理')
    // Anything but the string "1" is a rejection. It deletes the entry, so the person can apply
    // again.
    if (body.status !== '1') return expel(member, union)
    member.status = Status.member
    finishStep(world, member.userId, Step.union)
  }),
  'POST /v2/unionsUser/addAdmin': setAuth(Auth.administrator),
  'POST /v2/unionsUser/cancelAdmin': setAuth(Auth.member),
  'POST /v2/unionsUser/remove': toMember(expel),
  'POST /v2/unionsMemory/batchSave': (call) => {
    const sent: { img: string; video?: string }[] = call.body.unionsMemoryList
    const { memories } = albumOfToday(managed(call, call.body.unionId))
    memories.push(...sent.map(({ img, video }) => ({ id: randomUUID(), img, video })))
  },
  'POST /v2/unionsMemory/batchRemove': (call) => {
    const union = managed(call, call.body.unionId)
    const ids: string[] = call.body.ids
    // Ids are looked for in each album of the union, then albums left without memories disappear.
    for (const album of union.albums) album.memories = album.memories.filter(({ id }) => !ids.includes(id))
    union.albums = union.albums.filter(({ memories }) => memories.length)
  },
}
