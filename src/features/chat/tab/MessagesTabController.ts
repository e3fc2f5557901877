import { watch } from 'vue'
import { fetchMessageCount } from '@/shared/fetchMessageCount'
import { fetchMessageNotices, type MessageNotice } from '@/features/feed/messages/feedMessages'
import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { QVScrollViewState } from '@/framework/loadingStates'
import { reportError } from '@/framework/reportError'
import { wait } from '@/framework/timing/wait'
import type { ChatConversation } from '@/platform/chatRecords'
import { userSession } from '@/session/session'
import { chatStore, deleteConversation, loadConversations } from '../store/chatStore'

export class MessagesTabController extends PagedListController<ChatConversation> {
  protected readonly key = 'conversationID'
  notices: MessageNotice[] = []
  likeCount = 0
  commentCount = 0
  followCount = 0
  private loadingNotices: Promise<void> | undefined

  override onInit() {
    watch(
      () => chatStore.conversations,
      (conversations) => {
        if (!conversations || !this.items) return
        if (this.pagingState.state === QVScrollViewState.error) void this.refreshSilentlyFromStart()
        else this.changeItems(conversations)
      },
    )
  }

  /** The first load waits up to a second for the notices above the list, which would push it down. */
  protected async fetchPage() {
    const notices = !this.items && Promise.race([this.loadingNotices, wait(1000)])
    await Promise.all([loadConversations(), notices])
    // The service may have reported others meanwhile.
    return chatStore.conversations ?? []
  }

  /** Refreshing the list also reloads the counts and notices above it. */
  protected override async beforeLoad() {
    this.loadAll()
    return true
  }

  override onPageVisibleAgain() {
    this.loadAll()
  }

  /** The conversations may be known without a network, but the notices and counts aren't. */
  override onOnlineAgain() {
    super.onOnlineAgain()
    this.loadAll()
  }

  /** The request that marks messages as read can end after the user has returned. */
  protected override watches(): Marker[] {
    return ['messagesRead']
  }

  private loadAll() {
    if (!userSession.isLoggedIn) return
    this.loadingNotices = this.loadNotices().catch(reportError)
    for (const load of [this.loadLikeCount, this.loadCommentCount, this.loadFollowCount])
      load.call(this).catch(reportError)
  }

  private async loadNotices() {
    this.notices = (await this.askNewest('notices', () => fetchMessageNotices('0'))).list
  }
  private async loadLikeCount() {
    this.likeCount = await this.askNewest('likes', () => fetchMessageCount(['like_status', 'like_comment']))
  }
  private async loadCommentCount() {
    this.commentCount = await this.askNewest('comments', () => fetchMessageCount(['comment']))
  }
  private async loadFollowCount() {
    this.followCount = await this.askNewest('follows', () => fetchMessageCount(['follow']))
  }

  async deleteConversation(id: string) {
    if (await deleteConversation(id))
      this.changeItems(this.items!.filter(({ conversationID }) => conversationID !== id))
  }

  override onUserLogout() {
    super.onUserLogout()
    Object.assign(this, { notices: [], likeCount: 0, commentCount: 0, followCount: 0 })
  }
}
