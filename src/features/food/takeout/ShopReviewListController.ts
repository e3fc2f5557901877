import { reportError } from '@/framework/reportError'
import { EvaluationListController } from '@/features/reviews/EvaluationListController'

/** The reviews of a food shop: all of them, until a tag is tapped. */
export class ShopReviewListController extends EvaluationListController {
  override get tagIndex() {
    return Math.max(0, super.tagIndex)
  }

  /** Others have written meanwhile. */
  renew() {
    void this.loadProject().catch(reportError)
    return this.refreshSilentlyFromStart()
  }

  protected override async beforeLoad() {
    if (!this.project.id) void this.loadProject().catch(reportError)
    return true
  }
}
