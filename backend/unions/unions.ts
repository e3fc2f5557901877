/*
 * Lets people find, join, support and leave unions, and adds the management routes to the same
 * feature. Lists run a condition over the unions of the world and shape what is left. Joining adds
 * a member entry that counts at once or waits for approval, and points can be donated after that.
 * Donated points are stored with the member, and from there they feed the ranking and the level of
 * the union.
 */
import { peopleOf } from '../account/people.ts'
import { finishStep, Step } from '../community/tasks.ts'
import type { Feature } from '../feature.ts'
import { movePoints, pointsOf } from '../points/points.ts'
import { pageOf, Refusal, signedIn, type Call, type Handler } from '../routes.ts'
import { unionManagementRoutes } from './management.ts'
import { Auth, Status, unionsOf, type Union } from './sampleUnions.ts'
import {
  findUnion,
  hasLevel,
  levelMark,
  membersOf,
  membershipOf,
  organiserOf,
  unionResponse,
} from './unionResponses.ts'

interface Search {
  communityId?: string
  level?: string
  createUserId?: string
  containCreate?: boolean
}

/**
 * Without a community, unions of all communities match.
 */
const isIn = (union: Union, communityId = '') => !communityId || union.communityId === communityId

/**
 * Builds a list handler from a condition. Paging comes before the responses are built, so the
 * costly part runs just for the unions on the page.
 */
const listOf =
  (isMeant: (union: Union, search: Search, call: Call) => boolean): Handler =>
  (call) => {
    const found = unionsOf(call.world).filter((union) => isMeant(union, call.body.query ?? {}, call))
    const page = pageOf(found, call.body)
    return { ...page, list: page.list.map((union) => unionResponse(call, union)) }
  }

/** Organisers who can sign in review each request. Other unions accept everybody. */
function join(call: Call) {
  const { userId } = signedIn(call)
  const union = findUnion(call.world, call.body.unionId)
  // Applicants are found here as well, so a second request is refused while the first is waiting.
  if (membershipOf(call, union)) throw new Refusal(500, '你已申请过加入该工会')
  // A user id made of digits alone marks an organiser who can sign in.
  const needsApproval = /^\d+$/.test(organiserOf(union).userId)
  union.members.push({
    id: `${union.id}-${userId}`,
    userId,
    unionsAuth: Auth.member,
    status: needsApproval ? Status.applied : Status.member,
    joinedDate: new Date().toLocaleDateString('sv'),
    userPoint: 0,
  })
  // With approval needed, the step is finished later, when a manager accepts the request.
  if (!needsApproval) finishStep(call.world, userId, Step.union)
}

function donate(call: Call) {
  const { userId } = signedIn(call)
  const union = findUnion(call.world, call.body.unionId)
  const member = membershipOf(call, union)
  const points = Number(call.body.donatePoint)
  if (member?.status !== Status.member) throw new Refusal(500, '加入工会后才能捐赠')
  // Written as a negation so that NaN, from a missing or unreadable number, is refused too: NaN >
  // 0 is false. Donating the whole balance is allowed.
  if (!(points > 0) || points > pointsOf(call.world, userId)) throw new Refusal(500, '积分不足')
  // The same amount leaves the wallet and is added to the membership. Both checks come first, so a
  // refusal changes neither.
  movePoints(call.world, userId, -points, `捐赠给“${union.name}”`)
  member.userPoint += points
}

function ranking(call: Call) {
  const user = signedIn(call)
  const members = membersOf(findUnion(call.world, call.body.id))
  const list = members.map(({ userId, userPoint, unionsAuth }, index) => {
    const { nickName, avatarUrl } = peopleOf(call.world).get(userId)!
    return { rank: index + 1, point: userPoint, nickName, avatarUrl, unionsAuth }
  })
  // For a user who isn't a member, findIndex gives -1, so the rank is 0.
  const myRank = members.findIndex(({ userId }) => userId === user.userId) + 1
  return { list, count: list.length, myRank, myNickName: user.nickName, myAvatarUrl: user.avatarUrl }
}

export const unions: Feature = {
  routes: {
    ...unionManagementRoutes,
    'POST /v2/unions/page': listOf(
      (union, { communityId, level = '', createUserId }) =>
        isIn(union, communityId) &&
        hasLevel(union, level) &&
        (!createUserId || organiserOf(union).userId === createUserId),
    ),
    'POST /v2/unions/joinPage': listOf((union, { communityId, containCreate = true }, call) => {
      const { userId } = signedIn(call)
      const isOwn = organiserOf(union).userId === userId
      // Unions where the request is still waiting are left out.
      const isMember = membershipOf(call, union)?.status === Status.member
      return isIn(union, communityId) && isMember && (containCreate || !isOwn)
    }),
    'GET /v2/unions/rangLevel': () => [1, 2, 3, 4, 5].map((level) => ({ nickname: `Lv.${level}`, level })),
    'POST /v2/unions/detail': (call) => unionResponse(call, findUnion(call.world, call.body.id)),
    'POST /v2/unions/donateRank': ranking,
    'POST /v2/unionsUser/add': join,
    'POST /v2/unionsUser/exitUnions': (call) => {
      const { userId } = signedIn(call)
      const union = findUnion(call.world, call.body.unionId)
      union.members = union.members.filter((member) => member.userId !== userId)
    },
    'POST /v2/unionsUser/donate': donate,
    'POST /v2/unionsMemory/page': ({ world, body }) => {
      const { unionId }: { unionId?: string } = body.query
      // Joins the albums into one list, newest album first, so a page can span several albums.
      const memories = findUnion(world, unionId).albums.flatMap((album) => album.memories)
      return pageOf(memories, body)
    },
    'POST /v2/unionsDictionary/page': ({ world, body }) => {
      const { unionId }: { unionId?: string } = body.query
      const page = pageOf(findUnion(world, unionId).albums, body)
      // Pages count albums here, and each brings its memories along under another key.
      const list = page.list.map(({ memories, ...album }) => ({ ...album, unionsMemoryVOList: memories }))
      return { ...page, list }
    },
    'GET /unions/level/*': ({ path }) => levelMark(path.replace(/\D/g, '')),
  },
  links: { 工会: '/unionsList' },
}
