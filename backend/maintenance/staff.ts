/*
 * Answers profile and team requests from two fixed tables, one of roles and one of teams. The role
 * lookup is exported because the task lists use it to decide whose work a user may see.
 */
import { peopleOf } from '../account/people.ts'
import { signedIn, type Routes } from '../routes.ts'

/** 1: administrator, 2: super administrator. All others are workers (0). */
const roles: Record<string, number> = { '13900000000': 1, '13700000000': 2 }
/**
 * Ids without an entry get 0, which is falsy, so callers can use the result directly as a
 * condition.
 */
export const roleOf = (userId: string) => roles[userId] ?? 0

/** `type` 0: patrols, 2: repairs. */
const teams = [
  { id: 'team1', type: 2, name: '水暖班', members: ['13800000000', '13600000000'] },
  { id: 'team2', type: 2, name: '强弱电与电梯班', members: ['13500000001', '13800000000'] },
  { id: 'team3', type: 2, name: '夜班（暂无师傅）', members: [] },
  { id: 'team4', type: 0, name: '日常巡检班', members: ['13800000000', '13500000002'] },
]

/**
 * Team types are compared strictly, so the body has to carry a number. Every member id must exist
 * in peopleOf, as its nickname is read unconditionally.
 */
export const staffRoutes: Routes = {
  'GET /v2/user/profile/*': (call) => {
    const { userId } = signedIn(call)
    return { ...peopleOf(call.world).get(userId), userRole: roleOf(userId) }
  },
  'POST /v2/assetUserGroup/list': ({ world, body }) =>
    teams
      .filter(({ type }) => type === body.type)
      .map(({ members, ...team }) => ({
        ...team,
        assetUserGroupRelations: members.map((userId) => ({
          id: `${team.id}-${userId}`,
          groupId: team.id,
          userId: Number(userId),
          accountName: peopleOf(world).get(userId)!.nickName,
        })),
      })),
}
