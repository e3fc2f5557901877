/*
 * Looks up unions and memberships and shapes them for the app. Stored unions mix applicants with
 * members, so counts, ranks and points go through one filtered and sorted list. Responses add the
 * names, pictures and levels of people from the same world, and the union response builds on the
 * member response for its organiser and for the caller.
 */
import { peopleOf } from '../account/people.ts'
import { levelOf, levels, pointsOf } from '../points/points.ts'
import { Raw, Refusal, type Call } from '../routes.ts'
import type { World } from '../world.ts'
import { Auth, Status, unionsOf, type Member, type Union } from './sampleUnions.ts'

/**
 * Compares as text, so an id sent as a number is found too.
 */
export function findUnion(world: World, id: unknown) {
  const union = unionsOf(world).find((union) => union.id === String(id))
  if (!union) throw new Refusal(500, '工会不存在')
  return union
}

/**
 * Highest points first. The filter copies the array, so the stored order stays, but the members in
 * it are the stored objects.
 */
export const membersOf = ({ members }: Union) =>
  members.filter(({ status }) => status === Status.member).sort((a, b) => b.userPoint - a.userPoint)

export const organiserOf = ({ members }: Union) =>
  members.find(({ unionsAuth }) => unionsAuth === Auth.organiser)!

/**
 * Also finds an applicant, so callers that need a full member must check the status. A guest has
 * no user id and gets undefined.
 */
export const membershipOf = ({ user }: Call, { members }: Union) =>
  members.find(({ userId }) => userId === user?.userId)

export function mayManage(call: Call, union: Union) {
  const auth = membershipOf(call, union)?.unionsAuth
  return auth === Auth.organiser || auth === Auth.administrator
}

/**
 * The rank is found by object identity, so `member` must be the stored object and not a copy. An
 * applicant isn't in the filtered list: indexOf gives -1 and the rank becomes 0.
 */
export function memberResponse(world: World, union: Union, member: Member) {
  const { nickName, avatarUrl, gender } = peopleOf(world).get(member.userId)!
  return {
    ...member,
    gender,
    unionId: union.id,
    createTime: `${member.joinedDate} 10:00:00`,
    createUserId: member.userId,
    createUserName: nickName,
    userAvatar: avatarUrl,
    userPointLevel: `Lv${levelOf(pointsOf(world, member.userId))}`,
    userPointRank: membersOf(union).indexOf(member) + 1,
    userTotalPoint: pointsOf(world, member.userId),
  }
}

const pointsIn = (union: Union) => membersOf(union).reduce((sum, { userPoint }) => sum + userPoint, 0)
/**
 * An empty level means no filter.
 */
export const hasLevel = (union: Union, level: string) => !level || levelOf(pointsIn(union)) === Number(level)

export function unionResponse(call: Call, union: Union) {
  const { id, communityId, name, description, icon, licenseImg, createTime, rights } = union
  const members = membersOf(union)
  const organiser = memberResponse(call.world, union, organiserOf(union))
  const own = membershipOf(call, union)
  const men = members.filter(({ userId }) => peopleOf(call.world).get(userId)?.gender === '1').length
  // The other share is 100 minus this one, so both add up to 100 despite rounding: 1 man among 3
  // members gives 33 and 67.
  const share = Math.round((men / members.length) * 100)
  const points = pointsIn(union)
  // Also serves as the index of the next entry in `levels`. Past the last entry the points needed
  // fall back to 0, and the next level stays at the number of levels.
  const level = levelOf(points)
  return {
    id,
    communityId,
    name,
    description,
    icon,
    licenseImg,
    createTime,
    createUserId: organiser.userId,
    createUserName: organiser.createUserName,
    userAvatar: organiser.userAvatar,
    totalCount: members.length,
    maleCount: men,
    femaleCount: members.length - men,
    maleRatio: share,
    femaleRatio: 100 - share,
    unionPoint: points,
    level,
    levelIcon: `/api/unions/level/${level}`,
    nextUnionLevel: Math.min(level + 1, levels.length),
    nextUnionPoint: levels[level] ?? 0,
    unionsEquityList: rights.map((right) => ({ ...right, unionId: id })),
    unionsUser: own && memberResponse(call.world, union, own),
  }
}

/**
 * Draws the level badge as an SVG image. `Raw` carries the text along with its content type.
 */
export const levelMark = (level: string) =>
  new Raw(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 44 16" width="88" height="32">
      <rect width="44" height="16" rx="8" fill="#b8862f"/><path d="m9 3 1.5 3.2 3.5.4-2.6 2.4.7 3.4L9 10.7 5.9 12.4l.7-3.4L4 6.600l3.500-.4Z" fill="#fff3cf"/>
      <text x="29" y="11.5" font-family="sans-serif" font-size="9.5" font-weight="700" text-anchor="middle" fill="#fff">Lv.${level}</text>
    </svg>`,
    'image/svg+xml',
  )
