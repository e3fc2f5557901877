import { lenientAuthorship } from '@/data/authorship'
import {
  id,
  lenient,
  lenientList,
  readableItems,
  record,
  text,
  truth,
  whole,
  type RecordOf,
} from '@/data/records'

export const UnionsAuth = { member: '0', administrator: '1', organiser: '2' }

export const MembershipStatus = { applied: 0, member: 1 }

const [words, key, count] = [lenient(text), lenient(id), lenient(whole)]

/** A membership, or a request to join. */
export const UnionUser = record({
  ...lenientAuthorship,
  gender: words,
  /** Id of the membership, not of the user. */
  id: key,
  joinedDate: words,
  roleInUnion: words,
  unionsAuth: words,
  status: count,
  unionId: key,
  userAvatar: words,
  userId: key,
  /** Points donated to this union. */
  userPoint: count,
  userPointLevel: words,
  userPointRank: count,
  /** Points that the member can still donate. */
  userTotalPoint: count,
})
export type UnionUser = RecordOf<typeof UnionUser>

/** A right of the members. */
export const UnionEquity = record({ description: words, id: key, img: words, name: words, unionId: key })
export type UnionEquity = RecordOf<typeof UnionEquity>

export const UnionInfo = record({
  ...lenientAuthorship,
  badge: words,
  badgeUrl: lenientList(text),
  communityId: key,
  description: words,
  femaleCount: count,
  femaleRatio: count,
  icon: words,
  iconUrl: lenientList(text),
  id: key,
  level: count,
  levelIcon: words,
  licenseImg: words,
  licenseImgUrl: lenientList(text),
  maleCount: count,
  maleRatio: count,
  name: words,
  nextUnionLevel: count,
  /** Points needed for the next level. */
  nextUnionPoint: count,
  status: count,
  totalCount: count,
  unionLevel: words,
  unionPoint: count,
  unionsEquityList: readableItems(UnionEquity),
  userAvatar: words,
  userJoin: lenient(truth),
  /** The user's membership or request to join; null without one. */
  unionsUser: UnionUser,
  userTotalPoint: count,
  currUnionPoint: count,
  userStatus: count,
})
export type UnionInfo = RecordOf<typeof UnionInfo>
