import { BaseController } from '@/framework/controllers/BaseController'
import { showToast } from '@/net/overlay'
import { storedPictures, type EditorPicture } from '@/media/grids/EditorPicture'
import { ReviewedMerchant, ReviewSubmission } from './reviewRecords'
import { fetchReviewedMerchant, postReviewSubmission } from './reviewRequests'

export class ReviewPublishController extends BaseController {
  /** Its columns hold the scores that the user gives. */
  project = ReviewedMerchant.make()
  content = ''
  pictures: EditorPicture[] = []
  /** Keeps the page: whoever left now could write the review a second time. */
  isSending = false

  get isLoaded() {
    return this.project.id !== null
  }

  /** A later load, as after a sign-in, leaves what the user has given. */
  protected override async load() {
    const project = await fetchReviewedMerchant(this.page.text('id'))
    if (!this.isLoaded) this.project = project
  }

  async submit() {
    const pictures = await storedPictures(() => this.pictures)
    this.isSending = true
    try {
      await this.send(pictures.map(({ pictureName }) => pictureName))
    } finally {
      this.isSending = false
    }
    showToast('感谢你发布宝贵的评价')
    this.page.close()
  }

  private send(pictureNames: (string | null)[]) {
    const { id, incomeDeptId, evaluationColumn } = this.project
    return postReviewSubmission(
      ReviewSubmission.make({
        projectId: id,
        incomeDeptId,
        itemId: 'orderId' in this.page.input ? this.page.text('orderId') : null,
        evaluationList: evaluationColumn,
        content: this.content,
        photo: pictureNames.join(','),
      }),
    )
  }

  /** Guests may open the page, but what the former user has written goes with them. */
  override onUserLogout() {
    this.page.close()
  }
}
