import { BaseController } from '@/framework/controllers/BaseController'

/** Reloads whenever the page is seen again, because colleagues work on the same tasks. */
export abstract class StaffPageController extends BaseController {
  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }

  /** Guests can open the page from a link, but mustn't see the previous user's data. */
  override onUserLogout() {
    this.page.close()
  }
}
