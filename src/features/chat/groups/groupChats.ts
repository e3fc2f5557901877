import { FollowUser } from '@/features/account/follows/followRequests'
import { apiGet, apiPost } from '@/net/apiClient'
import { readStoredImUserId } from '@/data/storedKeys'
import { pagedData, type PageQuery } from '@/data/paging'
import {
  any,
  lenient,
  lenientList,
  readFrom,
  readOnly,
  record,
  text,
  truth,
  whole,
  type RecordOf,
  type Rule,
} from '@/data/records'

const memberFields = {
  account: lenient(text),
  createTime: any,
  createUserId: lenient(text),
  createUserName: lenient(text),
  groupId: lenient(text),
  groupType: lenient(text),
  id: lenient(text),
  isDelete: lenient(whole),
  joinTime: any,
  joinType: lenient(text),
  lastSendMsgTime: any,
  msgFlag: lenient(text),
  muteUntil: any,
  role: lenient(text),
  status: lenient(whole),
  updateTime: any,
  updateUserId: lenient(text),
  updateUserName: lenient(text),
}

const GroupChatMemberEntry = record({
  ...memberFields,
  avatarUrl: readOnly(lenient(text)),
  nickName: readOnly(lenient(text)),
})

export const GroupChatMember = record({
  ...memberFields,
  avatarUrl: lenient(text),
  nickName: lenient(text),
})
export type GroupChatMember = RecordOf<typeof GroupChatMember>

const kindLabels: Record<string, string> = { 1: '课程群聊', 2: '活动群聊' }
const kindLabel: Rule<string> = {
  name: 'kindLabel',
  read: (json) => kindLabels[String(json)] ?? '',
  write: (label) => label,
}

/** The platform's record of a group. The chat service has its own, `ChatGroupInfo`. */
export const GroupChat = record({
  /** "DisableApply", "NeedPermission" or "FreeAccess". */
  applyJoinOption: lenient(text),
  createTime: any,
  createUserId: lenient(text),
  createUserName: lenient(text),
  faceUrl: lenient(text),
  fromAccount: lenient(text),
  groupId: lenient(text),
  id: lenient(text),
  introduction: lenient(text),
  inviteJoinOption: lenient(text),
  isDelete: lenient(whole),
  isInGroup: lenient(truth),
  /** 1: shown on its owner's home page. */
  isPublic: lenient(whole),
  lastInfoTime: any,
  lastMsgTime: any,
  maxMemberNum: lenient(whole),
  memberList: lenientList(GroupChatMemberEntry),
  memberNum: lenient(whole),
  muteAllMember: lenient(text),
  name: lenient(text),
  notification: lenient(text),
  operatorAccount: lenient(text),
  ownerAccount: lenient(text),
  status: lenient(whole),
  type: lenient(text),
  updateTime: any,
  updateUserId: lenient(text),
  updateUserName: lenient(text),
  userDefinedDataList: lenient(text),
  kindLabel: readOnly(readFrom('businessType', kindLabel)),
  ownerUserInfo: readOnly(lenient(GroupChatMemberEntry)),
})
export type GroupChat = RecordOf<typeof GroupChat>

const path = '/v1/openim/groupchat'

const groupsAt = (end: string) => (query: PageQuery) =>
  apiPost(`${path}/${end}`, { data: query, read: pagedData(GroupChat) })

const everything = { currentPage: 1, numPerPage: 999 }
export const fetchMyCreatedGroups = () =>
  groupsAt('pageMyCreateGroupChat')({ ...everything, query: { ownerAccount: readStoredImUserId() } })
export const fetchMyJoinedGroups = () => groupsAt('pageMyJoinGroupChat')(everything)
export const searchGroupChats = groupsAt('page')
export const fetchHomePublicGroupChats = groupsAt('pagePublicGroupChatsOnHome')

export const fetchGroupInfo = (groupId: string) =>
  apiGet(`${path}/getGroupInfoByGroupId`, { params: { groupId }, read: GroupChat })

export const fetchGroupMembers = (query: PageQuery) =>
  apiPost(`${path}/pageByGroupId`, { data: query, read: pagedData(GroupChatMember) })

/** Users who follow the current one and are followed back. `isInGroup` refers to the query's `groupId`. */
export const fetchFollowedUsersForChat = (query: PageQuery) =>
  apiPost('/v1/openim/user/follow/page', { data: query, read: pagedData(FollowUser) })

const flag = (isOn: boolean) => (isOn ? '1' : '0')

export const postCreateGroupChat = (group: { name: string; introduction: string; isPublic: boolean }) =>
  apiPost(`${path}/create`, {
    data: { ...group, isPublic: flag(group.isPublic) },
    showLoading: true,
    read: GroupChat,
  })

export const setGroupPublic = (groupId: string | null, isPublic: boolean) =>
  apiPost(`${path}/updateCancelOrPublic`, {
    data: { groupId: groupId ?? '', isPublic: flag(isPublic) },
    repeatable: true,
  })

export const postBatchAddMembers = (groupId: string, accounts: string[]) =>
  apiPost(`${path}/batchAddMember`, {
    data: { groupId, memberList: accounts.map((account) => ({ account })) },
  })
