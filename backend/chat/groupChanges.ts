/*
 * Changes groups and tells those concerned. A change alters the stored group first, then adds a
 * message to the conversation or pushes to the windows of the accounts affected. The owner has to
 * stay at members[0]: tip posts through that account, dismiss takes it for the owner, and
 * groupChats.ts reads it the same way.
 */
import { randomUUID } from 'node:crypto'
import { peopleOf } from '../account/people.ts'
import { Refusal } from '../routes.ts'
import type { World } from '../world.ts'
import { groupsOf, memberOf, type Group, type Member, type Role } from './groups.ts'
import { addMessage, pushConversations, windowsOf } from './talks.ts'

const ranks: Role[] = ['Owner', 'Admin', 'Member']
/**
 * Sorts in place and keeps the order within a rank, so the owner stays first and a new admin lands
 * behind the earlier ones.
 */
const sortMembers = ({ members }: Group) =>
  members.sort((one, other) => ranks.indexOf(one.role) - ranks.indexOf(other.role))

/**
 * Falls back to the account itself, so a notice still names someone when no person is found.
 */
const nameOf = (world: World, account: string) => peopleOf(world).get(account)?.nickName ?? account

/** A notice among a group's messages, such as who has joined. */
export const tip = (
  world: World,
  group: Group,
  operator: string,
  event: string,
  accounts: string[] = [],
  changes = {},
) =>
  addMessage(world, group.members[0].account, `group_${group.groupId}`, {
    id: randomUUID(),
    sender: '',
    content: {
      kind: 'tip',
      event,
      operator: nameOf(world, operator),
      members: accounts.map((account) => nameOf(world, account)),
      ...changes,
    } as { kind: string },
  })

export function createGroup(
  world: World,
  owner: string,
  given: Pick<Group, 'name' | 'introduction' | 'isPublic'>,
) {
  const group: Group = {
    groupId: `g-${randomUUID().slice(0, 8)}`,
    notification: '',
    createTime: new Date().toLocaleString('sv'),
    faceUrl: null,
    joinOption: 2,
    members: [{ account: owner, role: 'Owner' }],
    ...given,
  }
  // Stored before its first message, so the group can already be looked up while that message is
  // handled.
  groupsOf(world).set(group.groupId, group)
  addMessage(world, owner, `group_${group.groupId}`, {
    id: randomUUID(),
    sender: owner,
    content: { kind: 'custom', data: 'group_create', extension: '' } as { kind: string },
  })
  return group
}

export function addMembers(world: World, group: Group, operator: string, accounts: string[]) {
  // Accounts already in the group are dropped, and if none remains there is no notice. The rest
  // join at the end, which keeps the order of ranks.
  const added = accounts.filter((account) => !memberOf(group, account))
  if (!added.length) return
  group.members.push(...added.map((account): Member => ({ account, role: 'Member' })))
  tip(world, group, operator, 'joined', added)
}

export function removeMembers(world: World, group: Group, operator: string, accounts: string[]) {
  // The operator being among the accounts means leaving, not removal, and then no groupLost is
  // pushed. When the last member goes there is no notice, since tip needs a members[0].
  const removed = accounts.filter((account) => memberOf(group, account))
  const event = accounts.includes(operator) ? 'left' : 'removed'
  group.members = group.members.filter(({ account }) => !removed.includes(account))
  if (event === 'removed') pushGroupLost(world, group, removed)
  if (removed.length && group.members.length) tip(world, group, operator, event, removed)
  pushConversations(world, removed)
}

export function setRole(world: World, group: Group, operator: string, account: string, isAdmin: boolean) {
  const member = memberOf(group, account)
  if (!member) throw new Refusal(10010, '该用户不在群里')
  member.role = isAdmin ? 'Admin' : 'Member'
  sortMembers(group)
  tip(world, group, operator, isAdmin ? 'madeAdmin' : 'unmadeAdmin', [account])
}

/**
 * Reaches the owner and the admins. The push names a target but carries no data.
 */
export const pushApplications = (world: World, { members }: Group) =>
  members
    .filter(({ role }) => role !== 'Member')
    .forEach(({ account }) =>
      world.sockets.push(windowsOf(account), { module: 'CHAT', target: 'applications' }),
    )

function pushGroupLost(world: World, { groupId: groupID }: Group, accounts: string[], isDismissed = false) {
  const data = { groupID, isDismissed }
  for (const account of accounts)
    world.sockets.push(windowsOf(account), { module: 'CHAT', target: 'groupLost', data })
}

export function dismiss(world: World, group: Group) {
  // The accounts are read before the group is deleted. The owner gets no groupLost, but a
  // conversation update like the others.
  const [owner, ...others] = group.members.map(({ account }) => account)
  groupsOf(world).delete(group.groupId)
  pushGroupLost(world, group, others, true)
  pushConversations(world, [owner, ...others])
}
