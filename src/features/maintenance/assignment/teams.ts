import { lenientAuthorship } from '@/data/authorship'
import {
  amount,
  asListT,
  each,
  lenient,
  lenientList,
  record,
  text,
  whole,
  type RecordOf,
} from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { maintenanceUrl } from '../maintenanceService'

export const TeamMember = record({
  ...lenientAuthorship,
  ...each(lenient(text), 'accountId', 'accountName', 'groupId', 'id'),
  /** As the server wrote it, which wants it back as a number. */
  userId: lenient(amount),
  userRole: lenient(whole),
})
export type TeamMember = RecordOf<typeof TeamMember>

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
