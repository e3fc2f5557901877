import { getStoredUserId } from '@/data/storedKeys'
import { markCoursesChanged } from '@/framework/controllers/dataChanged'
import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { reportError } from '@/framework/reportError'
import { Delivery, isSince } from '@/net/Delivery'
import { showToast } from '@/net/overlay'
import { fetchMyCourseOrderInfo, MyCourseOrderInfo } from '../courseOrders'
import { fetchCourseReviewPage, saveCourseReview } from '../courseReviews'

/** What a learner has to say of a course. */
export class MySchoolCommentController extends FormController {
  readonly entries = { content: '' }
  protected override readonly exitQuestion = unsavedQuestion
  order = MyCourseOrderInfo.make()
  private readonly openedAt = Date.now()
  private readonly delivery = new Delivery()

  /** The review can be written and sent, whether it is known what the course is called or not. */
  protected override async fill() {
    this.askNewest('order', () => fetchMyCourseOrderInfo(this.page.text('leanId')))
      .then((order) => (this.order = order))
      .catch(reportError)
  }

  async send() {
    const { content } = this.entries
    if (!content.trim()) {
      this.entries.content = ''
      return showToast('请输入评价内容')
    }
    await this.submit(async () => {
      const courseId = this.page.text('id')
      await this.delivery.once(
        () => saveCourseReview(courseId, content),
        () => this.isSaved(courseId, content),
      )
      markCoursesChanged()
      this.page.close()
    })
  }

  private async isSaved(courseId: string, content: string) {
    const query = { courseId, userId: getStoredUserId() }
    const { list } = await fetchCourseReviewPage({ currentPage: 1, numPerPage: 10, query })
    return list.some((own) => own.content === content && isSince(own.createTime, this.openedAt))
  }
}
