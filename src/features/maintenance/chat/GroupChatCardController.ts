import { GroupChat } from '@/features/chat/groups/groupChats'
import { chatStore, knownConversation, loadConversations } from '@/features/chat/store/chatStore'
import { asListT } from '@/data/records'
import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { apiPost } from '@/net/apiClient'
import { groupConversation } from '@/platform/chatRecords'

const fetchMaintenanceGroupChats = () =>
  apiPost('/v1/openim/groupchat/queryMaintenanceSystemGroupChats', {
    data: {},
    quiet: true,
    read: (json) => asListT(GroupChat, json) ?? [],
  })

export class GroupChatCardController extends BaseController {
  group: GroupChat | null = null

  /** Undefined until the chat has a message. */
  get conversation() {
    const groupId = this.group?.groupId
    return groupId ? knownConversation(groupConversation(groupId)) : undefined
  }

  protected override async load() {
    const conversations = chatStore.conversations ?? loadConversations().catch(reportError)
    const [group] = await fetchMaintenanceGroupChats()
    if (group) this.group = group
    await conversations
  }

  override onUserLogout() {
    this.group = null
  }

  /** The home page loads it together with the tasks. */
  override onReady() {}
}
