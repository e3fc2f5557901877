import { BaseController } from '@/framework/controllers/BaseController'
import { fetchMessageCount } from '@/shared/fetchMessageCount'

/** How many messages wait. It is asked again whenever the page is seen again. */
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
