/*
 * Holds the groups and join applications of a world, with the lookups the other chat code builds
 * on. In `members` the owner comes first, and code elsewhere reads members[0] as the owner.
 */
import { Refusal } from '../routes.ts'
import { inWorld, type World } from '../world.ts'
import { sampleGroups } from './sampleGroups.ts'

export type Role = 'Owner' | 'Admin' | 'Member'

export interface Member {
  account: string
  role: Role
}

export interface Group {
  groupId: string
  name: string
  introduction: string
  notification: string
  faceUrl: string | null
  /** 0: closed, 1: by approval, 2: open. */
  joinOption: number
  /** Shown on its owner's home page. */
  isPublic: boolean
  /** 1: of a course, 2: of an activity. */
  businessType?: number
  createTime?: string
  members: Member[]
}

export const groupsOf = inWorld(
  () => new Map<string, Group>(sampleGroups().map((group) => [group.groupId, group])),
)

export interface Application {
  groupID: string
  fromUser: string
  handleStatus: number
  handleResult: number
}
export const applicationsOf = inWorld((): Application[] => [
  { groupID: 'g-parcels', fromUser: 'n3', handleStatus: 0, handleResult: 0 },
])

/**
 * Throws for an unknown id, so the result needs no check for undefined.
 */
export function groupOf(world: World, groupId: string) {
  const group = groupsOf(world).get(groupId)
  if (!group) throw new Refusal(10010, '群聊不存在')
  return group
}

/**
 * Gives the stored object, so setting its role changes the group itself.
 */
export const memberOf = (group: Group, account: string) =>
  group.members.find((member) => member.account === account)

/**
 * Someone outside the group is refused just like a member with the wrong role.
 */
export function checkRole(group: Group, account: string, ...allowed: Role[]) {
  const role = memberOf(group, account)?.role
  if (!role || !allowed.includes(role)) throw new Refusal(10007, '没有权限')
}
