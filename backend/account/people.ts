/*
 * Holds the people of a world in one map by user id, and works out who follows whom. Records are
 * created on demand from the id by userWith, found by id or by current phone number, and replaced
 * by a stub when an account is closed. Relations come from two sources: a fixed rule for some
 * neighbours, and a set of followed ids per user that setFollow changes. The id of a person stays
 * fixed while the number may change, so look-ups must choose the right one.
 */
import type { Call } from '../routes.ts'
import { eachInWorld, inWorld, type World } from '../world.ts'

export interface User {
  userId: string
  nickName: string
  /**
   * Empty for neighbours, platform guests and closed accounts.
   */
  phone: string
  avatarUrl: string | null
  bgdImg?: string
  /** "1" male, "2" female. */
  gender?: string
  birthday?: string
  intro?: string
  /** Only the user id and the name “已注销用户” are left. */
  isClosed?: true
}

const neighbourNames = [
  '林小满',
  '老周在种菜',
  '阿禾',
  '陈记面馆',
  'Momo和她的猫',
  '骑车的大刘',
  '苏苏',
  '三号楼王阿姨',
  '澄川里居委会',
  '摄影师阿北',
  '豆豆妈妈',
  '一只慢跑的熊（每天五公里，风雨无阻）',
  '木工房老李',
  '晚风',
]

/** Post and follow, but can't sign in. */
export const neighbours = neighbourNames.map((nickName, index): User => {
  // The ids "n1", "n2" and so on matter beyond being unique: followsEverybody computes with the
  // number.
  const userId = `n${index + 1}`
  return {
    userId,
    nickName,
    phone: '',
    avatarUrl: `/api/picture/avatar-${userId}`,
    bgdImg: `/api/picture/750x600-${userId}`,
    gender: String((nickName.length % 2) + 1),
    intro: '在澄川里住了十二年，喜欢种菜、摄影和早上七点的豆浆。周末常在河边步道，看到我可以打招呼。',
  }
})

/**
 * The keys are user ids, which for these users equal their first phone number.
 */
const regulars: Record<string, string> = {
  '13800000000': '许知夏',
  '13900000000': '沈一舟',
  '13700000000': '何管家',
}

/** Maintenance workers. */
const colleagues: Record<string, string> = {
  '13600000000': '方师傅',
  '13500000001': '高师傅',
  '13500000002': '丁师傅',
}

export const knownIds = Object.keys({ ...regulars, ...colleagues })

/** Sample users start with money, points and history, new residents without. */
export const isKnown = (userId: string) => knownIds.includes(userId)

/** The id of a user who signed in by phone begins with the number. */
export function userWith(userId: string): User {
  // Reads the first eleven digits, so "138000000000" still yields the number 13800000000 and the
  // name 邻居0000. The platform id "qqq1" has no number and gets the name 邻居qqq1.
  const [phone = ''] = /^\d{11}/.exec(userId) ?? []
  const nickName = regulars[userId] ?? colleagues[userId] ?? `邻居${(phone || userId).slice(-4)}`
  return { userId, phone, nickName, avatarUrl: null }
}

/** All users by id, including neighbours and closed accounts. */
export const peopleOf = inWorld(() => {
  // The neighbours are copied so that a change in one world doesn't reach another through the
  // shared constant.
  const people = [...neighbours.map((neighbour) => ({ ...neighbour })), ...knownIds.map(userWith)]
  return new Map(people.map((person) => [person.userId, person]))
})

/**
 * Doesn't fail for an unknown id but adds a person for it. Closed accounts are returned as they
 * are; accountWith sorts them out.
 */
export function findOrAdd(world: World, userId: string) {
  const people = peopleOf(world)
  const person = people.get(userId) ?? userWith(userId)
  people.set(userId, person)
  return person
}

export function accountWith(world: World, userId: string | null) {
  const person = userId ? findOrAdd(world, userId) : null
  return person?.isClosed ? null : person
}

/**
 * Compares the current number, so after a change the former number finds nobody until someone new
 * takes it.
 */
export const ownerOf = (world: World, phone: string) =>
  [...peopleOf(world).values()].find((person) => person.phone === phone)

/** A number whose former owner has changed it gets a new user id. */
export function newResident(world: World, phone: string) {
  let userId = phone
  // Closed accounts still occupy their id, so it isn't given out again. If 13900000000 is taken,
  // the next resident gets 139000000000, from which userWith reads the same number.
  while (peopleOf(world).has(userId)) userId += '0'
  return findOrAdd(world, userId)
}

export const residentsOf = (world: World) => [...peopleOf(world).values()].filter(({ isClosed }) => !isClosed)

/**
 * Replaces the record instead of deleting it: findOrAdd would recreate a deleted user from an old
 * token. The empty phone frees the number for ownerOf.
 */
export const closeAccount = (world: World, userId: string) =>
  void peopleOf(world).set(userId, {
    userId,
    phone: '',
    nickName: '已注销用户',
    avatarUrl: null,
    isClosed: true,
  })

/**
 * True for n2, n3, n5 and n6, false for n1, n4 and n7. Ids that begin with a phone number don't
 * match the pattern.
 */
const followsEverybody = (userId: string) => /^n\d+$/.test(userId) && Number(userId.slice(1)) % 3 !== 1

export const isNeighbour = (userId: string) => neighbours.some((neighbour) => neighbour.userId === userId)

/**
 * Known users start out following the first five neighbours and the regulars; anyone else starts
 * with an empty set.
 */
const followingOf = eachInWorld((userId) => {
  const known = [...neighbours.slice(0, 5).map((neighbour) => neighbour.userId), ...Object.keys(regulars)]
  return new Set(isKnown(userId) ? known : [])
})

/**
 * Nobody follows themselves, even though a regular's own id is in their initial set. The
 * neighbours' rule covers known users and neighbours only, so a new resident starts without these
 * fans.
 */
export const follows = (world: World, userId: string, other: string) =>
  userId !== other &&
  ((followsEverybody(userId) && (isKnown(other) || isNeighbour(other))) ||
    followingOf(world, userId).has(other))

export const setFollow = (world: World, userId: string, other: string, isFollowing: boolean) =>
  void followingOf(world, userId)[isFollowing ? 'add' : 'delete'](other)

export const followedBy = (world: World, userId: string) =>
  residentsOf(world).filter((person) => follows(world, userId, person.userId))

/**
 * Asks the question of followedBy in the other direction, by testing each resident who isn't
 * closed.
 */
export const fansOf = (world: World, userId: string) =>
  residentsOf(world).filter((person) => follows(world, person.userId, userId))

/** 0: none, 1: following, 2: mutual, 3: follows the caller. */
export function relationTo({ world, user }: Call, { userId }: User) {
  if (!user) return null
  // The first choice depends on whether the person follows the caller, the second on the reverse.
  // For a known user's initial set, n2 gives 2, n1 gives 1, n6 gives 3 and n7 gives 0.
  const [none, following] = follows(world, userId, user.userId) ? [3, 2] : [0, 1]
  return follows(world, user.userId, userId) ? following : none
}

export function authorFor(call: Call, author: User) {
  // Reads the current record, so old posts show a changed name or that of a closed account. The
  // author passed in serves if the id is no longer in the map.
  const { userId, nickName, avatarUrl } = peopleOf(call.world).get(author.userId) ?? author
  return { userId, nickName, avatarUrl, relation: relationTo(call, author) }
}
