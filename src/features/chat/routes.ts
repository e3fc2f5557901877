import type { PageRoute } from '@/framework/navigation/pageRoute'
import { isFirstRoute, pages } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'
import { groupConversation, userConversation } from '@/platform/chatRecords'

// Pages take ids, not records, so that they always show current data.

export const chatPages = routes({
  conversation: {
    path: '/chatConversationDetail',
    page: () => import('./conversation/ChatConversationPage.vue'),
    guarded: true,
  },
  userSetting: {
    path: '/userChatSetting',
    page: () => import('./settings/UserChatSettingPage.vue'),
    guarded: true,
  },
  groupSetting: {
    path: '/chat/group/group_setting',
    page: () => import('./settings/GroupSettingPage.vue'),
    guarded: true,
  },
  report: { path: '/userReport', page: () => import('./report/UserReportPage.vue'), guarded: true },
  creation: {
    path: '/createGroup',
    page: () => import('./groups/creation/CreateGroupPage.vue'),
    guarded: true,
  },
  search: { path: '/chat/group/search', page: () => import('./groups/finding/GroupSearchPage.vue') },
  ownGroups: {
    path: '/myGroupList',
    page: () => import('./groups/lists/MyGroupListPage.vue'),
    guarded: true,
  },
  groupsOfUser: {
    path: '/userGroupList',
    page: () => import('./groups/lists/UserGroupListPage.vue'),
    guarded: true,
  },
  manage: {
    path: '/chat/group/manage',
    page: () => import('./groups/admin/GroupManagePage.vue'),
    guarded: true,
  },
  admins: { path: '/chat/group/admin/edit', page: () => import('./groups/admin/GroupAdminEditPage.vue') },
  announcement: {
    path: '/chat/group/announcement/edit',
    page: () => import('./groups/admin/GroupAnnouncementPage.vue'),
    guarded: true,
  },
  information: {
    path: '/chat/group/information/edit',
    page: () => import('./groups/admin/GroupInfoEditPage.vue'),
    guarded: true,
  },
  members: {
    path: '/chat/group/member/edit',
    page: () => import('./groups/members/GroupMemberEditPage.vue'),
  },
  invitation: {
    path: '/chat/group/member/invite',
    page: () => import('./groups/members/GroupInvitePage.vue'),
  },
  applications: {
    path: '/groupApplyList',
    page: () => import('./groups/members/GroupApplyListPage.vue'),
    guarded: true,
  },
})

const isFor = (conversationID: string) => (route: PageRoute) =>
  route.path === chatPages.conversation.path && route.text('conversationID') === conversationID

/** Only one conversation is open at a time. If there is another one, closes all pages above the first. */
export function openConversation(conversationID: string) {
  const beneath = pages.routes.filter((route) => !isFirstRoute(route))
  const isAnotherOpen = beneath.some(({ path }) => path === chatPages.conversation.path)
  if (pages.current && isFor(conversationID)(pages.current)) return Promise.resolve(undefined)
  const closed = chatPages.conversation.open({ conversationID })
  if (isAnotherOpen) pages.remove(beneath)
  return closed
}

export const openChatWithUser = (account: string | null) => {
  if (account) void openConversation(userConversation(account))
}
export const openGroupConversation = ({ groupId }: { groupId: string | null }) =>
  openConversation(groupConversation(groupId ?? ''))

/** `from` is the page on which the user has left the group. */
export const leaveConversation = (conversationID: string, from: PageRoute) =>
  pages.remove([...pages.routes.filter(isFor(conversationID)), from])

export const openChatSettings = (conversationID: string) =>
  conversationID.startsWith('group_')
    ? chatPages.groupSetting.open({ groupId: conversationID.replace('group_', '') })
    : chatPages.userSetting.open({ conversationID })

/** `type` is "1" for a user, "2" for a group. */
export const openReport = (type: '1' | '2', id: string) => chatPages.report.open({ type, id })

export const openGroupCreation = () => chatPages.creation.open()
export const openGroupSearch = () => chatPages.search.open()
export const openOwnGroups = () => chatPages.ownGroups.open()
export const openGroupsOfUser = (userId: string | null) => chatPages.groupsOfUser.open({ userId })

export const openGroupManage = (groupId: string) => chatPages.manage.open({ groupId })
export const openGroupAdminEdit = (groupId: string) => chatPages.admins.open({ groupId })
export const openGroupInfoEdit = (groupId: string) => chatPages.information.open({ groupId })
export const openGroupInvite = (groupId: string) => chatPages.invitation.open({ groupId })
export const openGroupApplications = (groupId: string) => chatPages.applications.open({ groupId })
export const openGroupAnnouncement = (groupId: string, isEdit: boolean) =>
  chatPages.announcement.open({ groupId, isEdit })
/** Returns the accounts of removed members. */
export const openGroupMembers = (groupId: string, isEdit: boolean) =>
  chatPages.members.open({ groupId, isEdit })
