import { asListT, lenient, lenientList, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { maintenanceUrl } from '../maintenanceService'

export const TeamMember = record({
  accountId: lenient(text),
  accountName: lenient(text),
  createTime: lenient(text),
  createUserId: lenient(text),
  createUserName: lenient(text),
  groupId: lenient(text),
  id: lenient(text),
  updateTime: lenient(text),
  updateUserId: lenient(text),
  updateUserName: lenient(text),
  userId: lenient(whole),
  userRole: lenient(whole),
})
export type TeamMember = RecordOf<typeof TeamMember>

export const MaintenanceTeam = record({
  assetUserGroupRelations: lenientList(TeamMember),
  createTime: lenient(text),
  createUserId: lenient(text),
  createUserName: lenient(text),
  id: lenient(text),
  name: lenient(text),
  status: lenient(whole),
  type: lenient(whole),
  updateTime: lenient(text),
  updateUserId: lenient(text),
  updateUserName: lenient(text),
})
export type MaintenanceTeam = RecordOf<typeof MaintenanceTeam>

export const TeamType = { patrol: 0, repair: 2 } as const

export const fetchTeams = (type: number) =>
  apiPost(maintenanceUrl('/v2/assetUserGroup/list'), {
    data: { type },
    read: (json) => asListT(MaintenanceTeam, json) ?? [],
  })
