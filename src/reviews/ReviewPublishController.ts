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
  isSending = false

  get isLoaded() {
    return this.project.id !== null
  }

  /** A later load, as after a sign-in, leaves what the user has given. */
  protected override async load() {
    const project = await fetchReviewedMerchant(this.page.text('id'))
    if (!this.isLoaded) this.project = project
  }

  /** A review that is on its way keeps its page: whoever left could write it a second time. */
  async submit() {
    this.isSending = true
    try {
      await this.send()
    } finally {
      this.isSending = false
    }
    showToast('感谢你发布宝贵的评价')
    this.page.close()
  }

  private async send() {
    const { id, incomeDeptId, evaluationColumn } = this.project
    const pictures = await storedPictures(this.pictures)
    await postReviewSubmission(
      ReviewSubmission.make({
        projectId: id,
        incomeDeptId,
        itemId: 'orderId' in this.page.input ? this.page.text('orderId') : null,
        evaluationList: evaluationColumn,
        content: this.content,
        photo: pictures.map(({ pictureName }) => pictureName).join(','),
      }),
    )
  }

  /** Guests may open the page, but what the former user has written goes with them. */
  override onUserLogout() {
    this.page.close()
  }
}
