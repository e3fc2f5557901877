/*
 * Answers the group chat routes by turning stored groups into records for the client. listOf makes
 * most list routes from a condition: it filters the world's groups, cuts out a page and only then
 * builds the records. Routes about a single group go through groupOf, which refuses an unknown id;
 * creating groups and adding members is left to groupChanges.ts. Ownership is read from members[0]
 * throughout.
 */
import { fansOf, follows, peopleOf } from '../account/people.ts'
import { pageOf, signedIn, type Call, type Routes } from '../routes.ts'
import { addMembers, createGroup } from './groupChanges.ts'
import { groupOf, groupsOf, memberOf, type Group, type Member } from './groups.ts'

/**
 * Indexed by a group's joinOption: 1 becomes 'NeedPermission'.
 */
const joinOptions = ['DisableApply', 'NeedPermission', 'FreeAccess']

/**
 * For an account without a person, name and picture are undefined, but the record is still built.
 */
const memberRecord = ({ world }: Call, { groupId }: Group, { account, role }: Member) => {
  const person = peopleOf(world).get(account)
  return { account, role, groupId, nickName: person?.nickName, avatarUrl: person?.avatarUrl }
}

/** The chat service returns other fields. */
const recordOf = (call: Call, group: Group) => ({
  id: `r-${group.groupId}`,
  groupId: group.groupId,
  name: group.name,
  introduction: group.introduction,
  notification: group.notification,
  faceUrl: group.faceUrl,
  type: 'Public',
  applyJoinOption: joinOptions[group.joinOption],
  isPublic: group.isPublic ? 1 : 0,
  businessType: group.businessType,
  createTime: group.createTime ?? '2026-11-01 10:00:00',
  memberNum: group.members.length,
  ownerAccount: group.members[0].account,
  ownerUserInfo: memberRecord(call, group, group.members[0]),
  isInGroup: !!call.user && !!memberOf(group, call.user.userId),
})

/**
 * Filtering comes before pageOf, so pages are cut from matching groups alone. A caller who has not
 * signed in is matched with the id ''.
 */
const listOf =
  (matches: (group: Group, query: Record<string, string>, userId: string) => boolean): Routes[string] =>
  (call) => {
    const query = (call.body.query ?? {}) as Record<string, string>
    const found = [...groupsOf(call.world).values()].filter((group) =>
      matches(group, query, call.user?.userId ?? ''),
    )
    const page = pageOf(found, call.body)
    return { ...page, list: page.list.map((group) => recordOf(call, group)) }
  }

const isOwnedBy = ({ members }: Group, account: string) => members[0].account === account

const path = '/v1/openim/groupchat'

export const groupChatRoutes: Routes = {
  [`POST ${path}/create`]: (call) => {
    // isPublic arrives as the text '1'; other values make the group private. recordOf sends it
    // back as the number 1 or 0.
    const { name, introduction, isPublic } = call.body as Record<string, string>
    const { userId } = signedIn(call)
    return recordOf(call, createGroup(call.world, userId, { name, introduction, isPublic: isPublic === '1' }))
  },
  [`POST ${path}/updateCancelOrPublic`]: (call) => {
    signedIn(call)
    // Compared as text again: '1' publishes the group, other values withdraw it.
    groupOf(call.world, call.body.groupId).isPublic = call.body.isPublic === '1'
  },
  [`POST ${path}/batchAddMember`]: (call) => {
    // A role sent along is ignored: addMembers enters newcomers as 'Member' and skips those
    // already in the group.
    const accounts = (call.body.memberList as Member[]).map(({ account }) => account)
    addMembers(call.world, groupOf(call.world, call.body.groupId), signedIn(call).userId, accounts)
  },
  [`GET ${path}/getGroupInfoByGroupId`]: (call) => recordOf(call, groupOf(call.world, call.query.groupId)),
  [`POST ${path}/pageByGroupId`]: (call) => {
    // Members are paged in their stored order, so the owner opens the first page.
    const group = groupOf(call.world, call.body.query['groupId'])
    const page = pageOf(group.members, call.body)
    return { ...page, list: page.list.map((member) => memberRecord(call, group, member)) }
  },
  [`POST ${path}/pageMyCreateGroupChat`]: listOf((group, _, userId) => isOwnedBy(group, userId)),
  [`POST ${path}/pageMyJoinGroupChat`]: listOf(
    (group, _, userId) => !!memberOf(group, userId) && !isOwnedBy(group, userId),
  ),
  [`POST ${path}/page`]: listOf(({ name }, query) => name.includes(query.name)),
  [`POST ${path}/pagePublicGroupChatsOnHome`]: listOf(
    (group, { ownerAccount }) => group.isPublic && isOwnedBy(group, ownerAccount),
  ),
  [`POST ${path}/queryMaintenanceSystemGroupChats`]: (call) => {
    // The result is a list of one or none: a signed-in user outside this group gets [] instead of
    // a refusal.
    const group = groupOf(call.world, 'g-staff')
    return memberOf(group, signedIn(call).userId) ? [recordOf(call, group)] : []
  },
  'POST /v1/openim/user/follow/page': (call) => {
    const { userId } = signedIn(call)
    const group = groupOf(call.world, call.body.query['groupId'])
    // Keeps the fans whom the user follows in return. This happens before paging, so a page isn't
    // thinned out afterwards.
    const friends = fansOf(call.world, userId).filter((fan) => follows(call.world, userId, fan.userId))
    const page = pageOf(friends, call.body)
    return {
      ...page,
      list: page.list.map((friend) => ({
        id: `f-${friend.userId}`,
        fUid: friend.userId,
        showNickName: friend.nickName,
        showAvatarUrl: friend.avatarUrl,
        isInGroup: !!memberOf(group, friend.userId),
      })),
    }
  },
}
