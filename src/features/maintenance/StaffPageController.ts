import { BaseController } from '@/framework/controllers/BaseController'

/** A page of the staff. Others work on the same things, so it loads again whenever it is seen again. */
export abstract class StaffPageController extends BaseController {
  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }

  /** Links open the page for anybody, but what a former user has seen goes with them. */
  override onUserLogout() {
    this.page.close()
  }
}
