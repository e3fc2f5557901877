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

/** Who may do what in a union, as the platform numbers it. */
export const UnionsAuth = { member: '0', administrator: '1', organiser: '2' }

/** How far somebody has come who wants to join. */
export const MembershipStatus = { applied: 0, member: 1 }

/** Converts whatever the server sends to the field's kind; what can't be converted counts as missing. */
const [words, key, count] = [lenient(text), lenient(id), lenient(whole)]
/** Somebody's membership of a union, or their request to join. */
export const UnionUser = record({
  ...lenientAuthorship,
  gender: words,
  /** Of the membership, and not of the person. */
  id: key,
  joinedDate: words,
  roleInUnion: words,
  unionsAuth: words,
  status: count,
  unionId: key,
  userAvatar: words,
  userId: key,
  /** What the member has given to this union. */
  userPoint: count,
  userPointLevel: words,
  userPointRank: count,
  /** What the member still holds and may give. */
  userTotalPoint: count,
})
export type UnionUser = RecordOf<typeof UnionUser>

/** What a union offers to its members. */
export const UnionEquity = record({ description: words, id: key, img: words, name: words, unionId: key })
export type UnionEquity = RecordOf<typeof UnionEquity>

/** A club of a community. */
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
  /** What the next level needs. */
  nextUnionPoint: count,
  status: count,
  totalCount: count,
  unionLevel: words,
  unionPoint: count,
  unionsEquityList: readableItems(UnionEquity),
  userAvatar: words,
  userJoin: lenient(truth),
  /** None while the user neither belongs to the union nor has asked to. */
  unionsUser: UnionUser,
  userTotalPoint: count,
  currUnionPoint: count,
  userStatus: count,
})
export type UnionInfo = RecordOf<typeof UnionInfo>
