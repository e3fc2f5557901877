import { EvaluationListController } from '@/features/reviews/EvaluationListController'

/** Shows all reviews until the user taps a tag. */
export class ShopReviewListController extends EvaluationListController {
  override get tagIndex() {
    return Math.max(0, super.tagIndex)
  }

  protected override async beforeLoad() {
    void this.renewProject()
    return true
  }
}
