/*
 * Holds the state of one open conversation page and the actions on it. Opening enters the shared
 * thread and subscribes to chat events, then loading logs in and fetches the conversation and its
 * messages. The first successful answer fixes the unread count, from which the rows derive the
 * position of the unread marker. Groups also load their details and waiting applications, and are
 * left when they no longer exist or the user is out. Closing ends the chat subscriptions and
 * leaves the thread.
 */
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

/**
 * Limits how far back the search for a linked message goes, since each step loads another batch.
 */
const maxSearchedPages = 25

export class ChatConversationController extends BaseController {
  thread!: Thread
  groupInfo: ChatGroupInfo | null = null
  /** Number of unread messages when the page was opened. */
  unread = 0
  applications = 0

  /**
   * Whether the last group refresh confirmed the membership. `loadGroupInfo` needs it to tell
   * losing the membership from never having had it.
   */
  private isMember = false
  /**
   * The last answer of the service, used when the store doesn't know the conversation. While it is
   * null, nothing has been counted yet.
   */
  private found: ChatConversation | null = null
  private stopListening = () => {}
  /** Timestamp of the last message when `unread` was counted. */
  private countedUntil = 0

  get id() {
    return this.page.text('conversationID')
  }

  get isGroup() {
    return this.id.startsWith('group_')
  }

  get groupId() {
    // 'group_12' gives '12'. An id without the prefix stays as it is.
    return this.id.replace('group_', '')
  }

  get conversation() {
    return knownConversation(this.id) ?? this.found
  }

  // Messages are immutable, and making thousands of them reactive is slow. Hence `markRaw`.

  get shownMessages() {
    return markRaw(filterShownMessages(this.thread.messages))
  }

  get firstUnread() {
    // Messages that arrive later must not shift a count that runs from the end. With 2 unread
    // counted at time 100 and messages from others at 90, 100 and 105, the marker belongs to 90.
    // Including 105 would move it to 100.
    const counted = this.shownMessages.filter(({ timestamp }) => timestamp <= this.countedUntil)
    return firstUnreadOf(counted, this.unread)
  }

  get rows() {
    return markRaw(conversationRows(this.shownMessages, this.thread.mayHaveOlder, this.firstUnread))
  }

  override onInit() {
    this.thread = threadOf(this.id)
    this.thread.enter()
    // Changes can be missed while the connection is lost.
    const stops = [onChat('connected', () => this.refreshConversation().catch(reportError))]
    // Reads `stops` only when called, so the listener that groups add below is stopped too.
    this.stopListening = () => stops.forEach((stop) => stop())
    if (!this.isGroup) return
    stops.push(onChat('applications', () => this.loadApplications().catch(reportError)))
    // Tips report new names and members, which the title shows.
    const lastTip = () => this.thread.messages.findLast(({ content }) => content.kind === 'tip')?.id
    // Watches the id of the newest tip, so ordinary messages don't reload the group.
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
    // Comes before the requests to the chat service, which then run side by side.
    await autoLoginChat()
    await Promise.all([this.refreshConversation(), this.thread.load()])
  }

  /** The service doesn't know a conversation without messages. Then its id is enough. */
  async refreshConversation() {
    const { code, data } = await chat.getConversation(this.id)
    if (code === 0 && data) {
      // Only the first answer counts. Later refreshes, such as after a reconnect, would otherwise
      // move the marker while the user reads. A page opened offline gets its count from the first
      // refresh that succeeds.
      if (!this.found) {
        this.unread = data.unreadCount
        this.countedUntil = data.lastMessage?.timestamp ?? 0
      }
      this.found = data
    }
    if (!this.isGroup) return
    // Neither call is awaited, so a slow or failing group request doesn't hold up the messages.
    this.loadGroupInfo().catch(reportError)
    this.loadApplications().catch(reportError)
  }

  private async loadApplications() {
    const { data = [] } = await chat.getGroupApplications()
    const isWaiting = ({ groupID, handleStatus }: ChatGroupApplication) =>
      groupID === this.groupId && !handleStatus
    // The service returns applications for other groups too, so only the unhandled ones of this
    // group count.
    this.applications = data.filter(isWaiting).length
  }

  /** Takes the number of members from the platform, because the chat service's can be outdated. */
  async loadGroupInfo() {
    const { groupId } = this
    const { code, data } = await chat.getGroupInfo(groupId)
    if (isNoGroup(code)) return void leaveLostGroup({ groupID: groupId, isDismissed: true })
    // Any other failure keeps the details loaded before.
    if (code === 0 && data) this.groupInfo = data
    const { memberNum, isInGroup } = await fetchGroupInfo(groupId)
    // Only a change from member to non-member leaves the group. Someone who opens the page without
    // being a member stays on it, and an unknown membership isn't taken for a lost one.
    if (this.isMember && isInGroup === false)
      return void leaveLostGroup({ groupID: groupId, isDismissed: false })
    this.isMember = isInGroup === true
    if (this.groupInfo && memberNum !== null) this.groupInfo = { ...this.groupInfo, memberCount: memberNum }
  }

  async findFirstUnread() {
    // `firstUnread` is computed anew after each batch, so the loop ends as soon as enough messages
    // are loaded or no older ones remain.
    while (!this.firstUnread && this.thread.hasOlder) await this.thread.loadOlder()
    return this.firstUnread
  }

  /** Null if the message is too old. */
  async findLinkedMessage() {
    const linked = this.page.text('initFindingMsg')
    const isThere = () => this.thread.messages.some(({ id }) => id === linked)
    for (let step = 0; linked && !isThere() && step < maxSearchedPages; step++) await this.thread.loadOlder()
    return isThere() ? linked : null
  }

  openPicture(message: ChatMessage) {
    const pictures = this.shownMessages.filter(
      ({ content, isRecalled }) => content.kind === 'picture' && !isRecalled,
    )
    const addresses = pictures.map(({ content }) => (content as ChatContentOf<'picture'>).address)
    // `indexOf` compares identities, so `message` has to be the very object from the thread, not a
    // copy.
    return openImageViewer(addresses, pictures.indexOf(message))
  }

  openUserHomeFromChat(account: string) {
    // Tapping oneself does nothing.
    if (account !== readStoredImUserId()) openUserHome(account)
  }
}
