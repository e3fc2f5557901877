/*
 * Declares the chat and group pages, and the functions that open them with ids and flags. User and
 * group chats both go through `openConversation`, which turns to the page stack in `pages` to
 * clear away an earlier conversation. `leaveConversation` removes pages from that stack too, while
 * the other functions just open their route. The names of the routes bind by position in each
 * `routes` call, so names and entries must keep the same order.
 */
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { isFirstRoute, pages } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'
import { groupConversation, userConversation } from '@/platform/chatRecords'

// Pages are opened with ids, never with records: so they survive a reload, and show what is true by then.

const [conversation, userSetting, groupSetting, report] = routes(
  {
    path: '/chatConversationDetail',
    page: () => import('./conversation/ChatConversationPage.vue'),
    guarded: true,
  },
  { path: '/userChatSetting', page: () => import('./settings/UserChatSettingPage.vue'), guarded: true },
  { path: '/chat/group/group_setting', page: () => import('./settings/GroupSettingPage.vue'), guarded: true },
  { path: '/userReport', page: () => import('./report/UserReportPage.vue'), guarded: true },
)
const [creation, search, ownGroups, groupsOfUser] = routes(
  { path: '/createGroup', page: () => import('./groups/creation/CreateGroupPage.vue'), guarded: true },
  { path: '/chat/group/search', page: () => import('./groups/finding/GroupSearchPage.vue') },
  { path: '/myGroupList', page: () => import('./groups/lists/MyGroupListPage.vue'), guarded: true },
  { path: '/userGroupList', page: () => import('./groups/lists/UserGroupListPage.vue'), guarded: true },
)
const [manage, admins, announcement, information, members, invitation, applications] = routes(
  { path: '/chat/group/manage', page: () => import('./groups/admin/GroupManagePage.vue'), guarded: true },
  { path: '/chat/group/admin/edit', page: () => import('./groups/admin/GroupAdminEditPage.vue') },
  {
    path: '/chat/group/announcement/edit',
    page: () => import('./groups/admin/GroupAnnouncementPage.vue'),
    guarded: true,
  },
  {
    path: '/chat/group/information/edit',
    page: () => import('./groups/admin/GroupInfoEditPage.vue'),
    guarded: true,
  },
  { path: '/chat/group/member/edit', page: () => import('./groups/members/GroupMemberEditPage.vue') },
  { path: '/chat/group/member/invite', page: () => import('./groups/members/GroupInvitePage.vue') },
  { path: '/groupApplyList', page: () => import('./groups/members/GroupApplyListPage.vue'), guarded: true },
)
/**
 * A new route has to be added here as well as above, since the routes themselves leave this module
 * only through this list.
 */
export const chatRoutes = [
  ...[conversation, userSetting, groupSetting, report, creation, search, ownGroups, groupsOfUser],
  ...[manage, admins, announcement, information, members, invitation, applications],
]

/**
 * The path has to match too, because `/userChatSetting` carries the same `conversationID` as the
 * conversation it belongs to.
 */
const isFor = (conversationID: string) => (route: PageRoute) =>
  route.path === conversation.path && route.text('conversationID') === conversationID

/**
 * Opens a conversation by its id. There is never more than one: another that is open goes, with everything between it
 * and the first page.
 */
export function openConversation(conversationID: string) {
  // Taken before the new page opens, so that the new page isn't among those removed. With the
  // first page, a group list, conversation A and its settings open, this holds the last three;
  // opening B then leaves the first page and B.
  const beneath = pages.routes.filter((route) => !isFirstRoute(route))
  const isAnotherOpen = beneath.some(({ path }) => path === conversation.path)
  // Only the page on top counts. A conversation that lies further down, say under its settings, is
  // opened anew, and its old page is removed with the others.
  if (pages.current && isFor(conversationID)(pages.current)) return Promise.resolve(undefined)
  const closed = conversation.open({ conversationID })
  // If no conversation was open, the pages beneath stay, and going back leads to where this one
  // was opened from.
  if (isAnotherOpen) pages.remove(beneath)
  return closed
}

/**
 * Without an account nothing happens. Callers get no promise, unlike those of
 * `openGroupConversation`.
 */
export const openChatWithUser = (account: string | null) => {
  if (account) void openConversation(userConversation(account))
}
export const openGroupConversation = ({ groupId }: { groupId: string | null }) =>
  openConversation(groupConversation(groupId ?? ''))

/** Closes the conversation that is no more, and the page that it was left from. */
export const leaveConversation = (conversationID: string, from: PageRoute) =>
  pages.remove([...pages.routes.filter(isFor(conversationID)), from])

/**
 * The prefix decides which settings open. `group_42` leads to the group's with the id `42`, and an
 * id without the prefix leads to the user's, passed on whole. Only the first `group_` is cut off,
 * so a group id that contains it again stays intact.
 */
export const openChatSettings = (conversationID: string) =>
  conversationID.startsWith('group_')
    ? groupSetting.open({ groupId: conversationID.replace('group_', '') })
    : userSetting.open({ conversationID })

/** "1" reports a user, "2" a group. */
export const openReport = (type: '1' | '2', id: string) => report.open({ type, id })

export const openGroupCreation = () => creation.open()
export const openGroupSearch = () => search.open()
export const openOwnGroups = () => ownGroups.open()
export const openGroupsOfUser = (userId: string | null) => groupsOfUser.open({ userId })

export const openGroupManage = (groupId: string) => manage.open({ groupId })
export const openGroupAdminEdit = (groupId: string) => admins.open({ groupId })
export const openGroupInfoEdit = (groupId: string) => information.open({ groupId })
export const openGroupInvite = (groupId: string) => invitation.open({ groupId })
export const openGroupApplications = (groupId: string) => applications.open({ groupId })
export const openGroupAnnouncement = (groupId: string, isEdit: boolean) =>
  announcement.open({ groupId, isEdit })
/** Gives the accounts of those who were removed. */
export const openGroupMembers = (groupId: string, isEdit: boolean) => members.open({ groupId, isEdit })
