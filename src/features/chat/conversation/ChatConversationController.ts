import { markRaw, watch } from 'vue'
import { openUserHome } from '@/features/feed/routes'
import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { readStoredImUserId } from '@/data/storedKeys'
import { openImageViewer } from '@/media/viewer/openImageViewer'
import { chat, onChat } from '@/platform/chat'
import {
  isNoGroup,
  type ChatContentOf,
  type ChatConversation,
  type ChatGroupApplication,
  type ChatGroupInfo,
  type ChatMessage,
} from '@/platform/chatRecords'
import { autoLoginChat } from '../chatSession'
import { fetchGroupInfo } from '../groups/groupChats'
import { leaveLostGroup } from '../groups/leaveLostGroup'
import { knownConversation, threadOf } from '../store/chatStore'
import type { Thread } from '../store/Thread'
import { conversationRows, filterShownMessages, firstUnreadOf } from './conversationRows'

/** In pages of older messages. */
const longestSearch = 25

/** One conversation, with a person or a group. What is said in it lies in its thread, which outlives the page. */
export class ChatConversationController extends BaseController {
  thread!: Thread
  groupInfo: ChatGroupInfo | null = null
  /** How many messages the user hadn't read when the page was opened. */
  unread = 0
  /** How many people wait for the user to let them into the group. */
  applications = 0

  private isMember = false
  private found: ChatConversation | null = null
  private stopListening = () => {}
  /** When the last message had come that was there as the unread ones were counted. */
  private countedUntil = 0

  get id() {
    return this.page.text('conversationID')
  }

  get isGroup() {
    return this.id.startsWith('group_')
  }

  get groupId() {
    return this.id.replace('group_', '')
  }

  /** The service tells of every change. */
  get conversation() {
    return knownConversation(this.id) ?? this.found
  }

  // Messages are replaced, never changed. To follow the fields of thousands would take longer than to show them.

  get shownMessages() {
    return markRaw(filterShownMessages(this.thread.messages))
  }

  get firstUnread() {
    const counted = this.shownMessages.filter(({ timestamp }) => timestamp <= this.countedUntil)
    return firstUnreadOf(counted, this.unread)
  }

  get rows() {
    return markRaw(conversationRows(this.shownMessages, this.thread.mayHaveOlder, this.firstUnread))
  }

  override onInit() {
    this.thread = threadOf(this.id)
    this.thread.enter()
    // Whatever has happened meanwhile.
    const stops = [onChat('connected', () => this.refreshConversation().catch(reportError))]
    this.stopListening = () => stops.forEach((stop) => stop())
    if (!this.isGroup) return
    stops.push(onChat('applications', () => this.loadApplications().catch(reportError)))
    // Whoever comes, goes or renames the group changes the title.
    const lastTip = () => this.thread.messages.findLast(({ content }) => content.kind === 'tip')?.id
    watch(lastTip, () => this.loadGroupInfo().catch(reportError))
  }

  override onClose() {
    this.stopListening()
    this.thread.leave()
  }

  protected override watches(): Marker[] {
    return this.isGroup ? ['groupChats'] : []
  }

  protected override async load() {
    if (!this.id) throw new Error('opened without a conversation')
    await autoLoginChat()
    await Promise.all([this.refreshConversation(), this.thread.load()])
  }

  /** Whoever has only just begun to write has no conversation yet; then its id says enough. */
  async refreshConversation() {
    const { code, data } = await chat.getConversation(this.id)
    if (code === 0 && data) {
      if (!this.found) {
        this.unread = data.unreadCount
        this.countedUntil = data.lastMessage?.timestamp ?? 0
      }
      this.found = data
    }
    if (!this.isGroup) return
    this.loadGroupInfo().catch(reportError)
    this.loadApplications().catch(reportError)
  }

  private async loadApplications() {
    const { data = [] } = await chat.getGroupApplications()
    const isWaiting = ({ groupID, handleStatus }: ChatGroupApplication) =>
      groupID === this.groupId && !handleStatus
    this.applications = data.filter(isWaiting).length
  }

  /** The platform counts the members; the chat service only knows those that it has heard of. */
  async loadGroupInfo() {
    const { groupId } = this
    const { code, data } = await chat.getGroupInfo(groupId)
    if (isNoGroup(code)) return void leaveLostGroup({ groupID: groupId, isDismissed: true })
    if (code === 0 && data) this.groupInfo = data
    const { memberNum, isInGroup } = await fetchGroupInfo(groupId)
    if (this.isMember && isInGroup === false)
      return void leaveLostGroup({ groupID: groupId, isDismissed: false })
    this.isMember = isInGroup === true
    if (this.groupInfo && memberNum !== null) this.groupInfo = { ...this.groupInfo, memberCount: memberNum }
  }

  /** Goes back until the first unread message is there; gives its id. */
  async findFirstUnread() {
    while (!this.firstUnread && this.thread.hasOlder) await this.thread.loadOlder()
    return this.firstUnread
  }

  /** The same for the message that the page was opened to show; one that is too far back isn't looked for. */
  async findWantedMessage() {
    const wanted = this.page.text('initFindingMsg')
    const isThere = () => this.thread.messages.some(({ id }) => id === wanted)
    for (let step = 0; wanted && !isThere() && step < longestSearch; step++) await this.thread.loadOlder()
    return isThere() ? wanted : null
  }

  openPicture(message: ChatMessage) {
    const pictures = this.shownMessages.filter(
      ({ content, isRecalled }) => content.kind === 'picture' && !isRecalled,
    )
    const addresses = pictures.map(({ content }) => (content as ChatContentOf<'picture'>).address)
    return openImageViewer(addresses, pictures.indexOf(message))
  }

  openUserHomeFromChat(account: string) {
    if (account !== readStoredImUserId()) openUserHome(account)
  }
}
