import { markCoursesChanged } from '@/framework/controllers/dataChanged'
import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { fetchMyCourseOrderInfo, MyCourseOrderInfo } from '../courseOrders'
import { sendCourseReview } from './sendCourseReview'

/** What a learner has to say of a course. */
export class MySchoolCommentController extends FormController {
  readonly entries = { content: '' }
  protected override readonly exitQuestion = unsavedQuestion
  order = MyCourseOrderInfo.make()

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
      await sendCourseReview(this.page.text('id'), content)
      markCoursesChanged()
      this.page.close()
    })
  }
}
