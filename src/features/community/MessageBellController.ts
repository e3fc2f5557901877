import { BaseController } from '@/framework/controllers/BaseController'
import { fetchMessageCount } from '@/shared/fetchMessageCount'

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
