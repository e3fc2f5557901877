import { EvaluationListController } from '@/features/reviews/EvaluationListController'

/** The reviews of a food shop: all of them, until a tag is tapped. */
export class ShopReviewListController extends EvaluationListController {
  override get tagIndex() {
    return Math.max(0, super.tagIndex)
  }

  protected override async beforeLoad() {
    void this.renewProject()
    return true
  }
}
