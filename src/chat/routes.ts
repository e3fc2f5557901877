import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'

const [conversation, ownGroups, groupsOfUser] = routes(
  { path: '/chatConversationDetail', page: comingPage, guarded: true },
  { path: '/myGroupList', page: comingPage, guarded: true },
  { path: '/userGroupList', page: comingPage, guarded: true },
)
export const chatRoutes = [conversation, ownGroups, groupsOfUser]

/** A conversation as the chat service gives it. */
export const openConversation = (found: unknown) => conversation.open({ conversation: found })

export const openChatWithUser = (imUserId: string | null) =>
  conversation.open({ conversationID: `c2c_${imUserId}` })

export const openOwnGroups = () => ownGroups.open()
export const openGroupsOfUser = (userId: string | null) => groupsOfUser.open({ userId })
