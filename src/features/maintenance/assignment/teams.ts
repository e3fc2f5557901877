import { lenientAuthorship } from '@/data/authorship'
import { asListT, each, id, lenient, lenientList, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { maintenanceUrl } from '../maintenanceService'

export const TeamMember = record({
  ...lenientAuthorship,
  ...each(lenient(text), 'accountId', 'accountName', 'groupId', 'id'),
  userId: lenient(id),
  userRole: lenient(whole),
})
export type TeamMember = RecordOf<typeof TeamMember>

/** The server expects numbers, which can be too long for JavaScript. */
export const idsOf = (workers: Pick<TeamMember, 'userId'>[]) =>
  workers.map(({ userId }) => (userId && /^\d+$/.test(userId) ? BigInt(userId) : userId))

export const MaintenanceTeam = record({
  ...lenientAuthorship,
  ...each(lenient(text), 'id', 'name'),
  ...each(lenient(whole), 'status', 'type'),
  assetUserGroupRelations: lenientList(TeamMember),
})
export type MaintenanceTeam = RecordOf<typeof MaintenanceTeam>

export const TeamType = { patrol: 0, repair: 2 } as const

export const fetchTeams = (type: number) =>
  apiPost(maintenanceUrl('/v2/assetUserGroup/list'), {
    data: { type },
    read: (json) => asListT(MaintenanceTeam, json) ?? [],
  })
