/*
 * Lists feed messages page by page, with a subclass for each selection of kinds. The `kinds` of a
 * subclass go into both the page requests and the request that marks messages as read, so opening
 * a list leaves other kinds unread.
 */
import { PagedListController } from '@/framework/controllers/PagedListController'
import { reportError } from '@/framework/reportError'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { showOptionSheet } from '@/framework/overlays/showOptionSheet'
import {
  fetchFeedMessages,
  markFeedMessagesRead,
  removeFeedMessages,
  type FeedMessage,
  type MessageKind,
} from './feedMessages'

export abstract class FeedMessageListController extends PagedListController<FeedMessage> {
  protected readonly key = 'id'
  abstract readonly kinds: MessageKind[]
  protected readonly readOperation: 2 | 3 = 3

  override onReady() {
    super.onReady()
    this.markRead()
  }

  /** A link can open the list before the sign-in. */
  override onUserLogin() {
    this.markRead()
  }

  /**
   * Not awaited by its callers: a failure is reported and the list goes on working.
   */
  private markRead() {
    markFeedMessagesRead(this.kinds, this.readOperation).catch(reportError)
  }

  protected fetchPage() {
    return fetchFeedMessages(this.pagingState.cursor, this.kinds)
  }

  /**
   * Sends nothing unless both overlays are accepted. If the request fails, this rejects and the
   * message stays in the list.
   */
  async remove(message: FeedMessage) {
    if (!(await showOptionSheet([{ label: '删除消息' }]))) return
    if (!(await showConfirmDialog('确定删除消息？'))) return
    await removeFeedMessages([message.id ?? ''])
    // Compares objects, not ids, so `message` has to come from `items`.
    this.changeItems(this.items!.filter((item) => item !== message))
  }
}

export class CommentMessagesController extends FeedMessageListController {
  readonly kinds: MessageKind[] = ['comment']
  protected override readonly readOperation = 2
}

export class LikeMessagesController extends FeedMessageListController {
  readonly kinds: MessageKind[] = ['like_comment', 'like_status']
  protected override readonly readOperation = 2
}

export class FollowMessagesController extends FeedMessageListController {
  readonly kinds: MessageKind[] = ['follow']
  protected override readonly readOperation = 2
}

export class InteractionTabListController extends FeedMessageListController {
  /**
   * Can be reassigned, unlike in the other lists. A new value applies from the next request, so
   * reload the list after a change.
   */
  kinds: MessageKind[] = []
}

export class SystemMessagesController extends FeedMessageListController {
  readonly kinds: MessageKind[] = ['system']
}
