import { BaseController } from '@/framework/controllers/BaseController'
import { fetchMessageCount } from '@/shared/fetchMessageCount'

/** The number of unread messages, reloaded whenever the page is visible again. */
export class MessageBellController extends BaseController {
  count = 0

  protected override async load() {
    this.count = await fetchMessageCount()
  }

  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }

  override onUserLogout() {
    this.count = 0
  }
}
