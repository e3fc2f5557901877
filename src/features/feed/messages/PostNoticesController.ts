import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { openAppLink } from '@/framework/navigation/openAppLink'
import { fetchMessageNotices, type MessageNotice } from './feedMessages'

export class PostNoticesController extends PagedListController<MessageNotice> {
  protected readonly key = 'id'
  /** Unread messages of the notice that was opened last. Without any, the list needn't reload. */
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
