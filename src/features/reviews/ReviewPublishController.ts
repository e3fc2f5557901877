import { getStoredUserId } from '@/data/storedKeys'
import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { Delivery, isSince } from '@/net/Delivery'
import { showToast } from '@/net/overlay'
import { storedPictures, type EditorPicture } from '@/media/grids/EditorPicture'
import { ReviewProject, ReviewSubmission, type EvaluationColumnItem } from './reviewRecords'
import { fetchEvaluationPage, fetchReviewProject, postReviewSubmission } from './reviewRequests'

export class ReviewPublishController extends FormController {
  readonly entries = {
    scores: [] as EvaluationColumnItem[],
    content: '',
    pictures: [] as EditorPicture[],
  }
  protected override readonly exitQuestion = unsavedQuestion
  project = ReviewProject.make()
  private readonly openedAt = Date.now()
  private readonly delivery = new Delivery()

  protected override async fill() {
    this.project = await fetchReviewProject(this.page.text('id'))
    this.entries.scores = this.project.evaluationColumn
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
    const { id, incomeDeptId } = this.project
    const { scores, content } = this.entries
    return postReviewSubmission(
      ReviewSubmission.make({
        projectId: id,
        incomeDeptId,
        itemId: 'orderId' in this.page.input ? this.page.text('orderId') : null,
        evaluationList: scores,
        content,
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
