import { existing } from '@/data/records'
import { getStoredUserId } from '@/data/storedKeys'
import { FormController } from '@/framework/forms/FormController'
import { Delivery, isSince } from '@/net/Delivery'
import { showToast } from '@/net/overlay'
import { storedPictures, type EditorPicture } from '@/media/grids/EditorPicture'
import { ReviewedMerchant, ReviewSubmission } from './reviewRecords'
import { fetchEvaluationPage, fetchReviewedMerchant, postReviewSubmission } from './reviewRequests'

export class ReviewPublishController extends FormController {
  readonly entries = { content: '', pictures: [] as EditorPicture[] }
  /** Its columns hold the scores that the user gives. */
  project = ReviewedMerchant.make()
  private readonly openedAt = Date.now()
  private readonly delivery = new Delivery()

  protected override async fill() {
    this.project = await fetchReviewedMerchant(this.page.text('id'), existing(ReviewedMerchant))
  }

  async publish() {
    const pictures = await storedPictures(() => this.entries.pictures)
    await this.submit(async () => {
      await this.delivery.once(
        () => this.send(pictures.map(({ pictureName }) => pictureName)),
        () => this.isPublished(),
      )
      showToast('感谢你发布宝贵的评价')
      this.page.close()
    })
  }

  private send(pictureNames: (string | null)[]) {
    const { id, incomeDeptId, evaluationColumn } = this.project
    return postReviewSubmission(
      ReviewSubmission.make({
        projectId: id,
        incomeDeptId,
        itemId: 'orderId' in this.page.input ? this.page.text('orderId') : null,
        evaluationList: evaluationColumn,
        content: this.entries.content,
        photo: pictureNames.join(','),
      }),
    )
  }

  private async isPublished() {
    const query = { incomeDeptId: this.project.incomeDeptId, tagId: null }
    const { list } = await fetchEvaluationPage({ currentPage: 1, numPerPage: 10, query })
    return list.some(
      ({ createUserId, createTime, content }) =>
        createUserId === getStoredUserId() &&
        (content ?? '') === this.entries.content &&
        isSince(createTime, this.openedAt),
    )
  }

  /** Guests may open the page, but what the former user has written goes with them. */
  override onUserLogout() {
    this.page.close()
  }
}
