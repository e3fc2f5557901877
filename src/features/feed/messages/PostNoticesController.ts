import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { openAppLink } from '@/framework/navigation/openAppLink'
import { fetchMessageNotices, type MessageNotice } from './feedMessages'

/** The messages of each kind as one entry. */
export class PostNoticesController extends PagedListController<MessageNotice> {
  protected readonly key = 'id'
  /** How many were unread behind the entry that was opened last: without any, nothing has changed there. */
  private lastUnread = 0

  protected fetchPage() {
    return fetchMessageNotices(this.pagingState.cursor)
  }

  open(notice: MessageNotice) {
    this.lastUnread = notice.statusCount ?? 0
    return openAppLink(notice.linkurl)
  }

  protected override watches(): Marker[] {
    return this.lastUnread ? ['messagesRead'] : []
  }
}
