import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { showToast } from '@/framework/overlays/toasts'
import { storedPictures, type EditorPicture } from '@/media/grids/EditorPicture'
import { ReviewProject, ReviewSubmission, type EvaluationColumnItem } from './reviewRecords'
import { publishReview } from './publishReview'
import { fetchReviewProject } from './reviewRequests'

export class ReviewPublishController extends FormController {
  readonly entries = {
    scores: [] as EvaluationColumnItem[],
    content: '',
    pictures: [] as EditorPicture[],
  }
  protected override readonly exitQuestion = unsavedQuestion
  project = ReviewProject.make()

  protected override async fill() {
    this.project = await fetchReviewProject(this.page.text('id'))
    this.entries.scores = this.project.evaluationColumn
  }

  async publish() {
    const pictures = await storedPictures(() => this.entries.pictures)
    await this.submit(async () => {
      const { id, incomeDeptId } = this.project
      const { scores, content } = this.entries
      const review = ReviewSubmission.make({
        projectId: id,
        incomeDeptId,
        itemId: 'orderId' in this.page.input ? this.page.text('orderId') : null,
        evaluationList: scores,
        content,
        photo: pictures.map(({ pictureName }) => pictureName).join(','),
      })
      await publishReview(review)
      showToast('感谢你发布宝贵的评价')
      this.page.close()
    })
  }

  /** Guests may open the page, but mustn't see the previous user's text. */
  override onUserLogout() {
    this.page.close()
  }
}
