import { markCoursesChanged } from '@/framework/controllers/dataChanged'
import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { fetchMyCourseOrderInfo, MyCourseOrderInfo } from '../courseOrders'
import { sendCourseReview } from './sendCourseReview'

export class MySchoolCommentController extends FormController {
  readonly entries = { content: '' }
  protected override readonly exitQuestion = unsavedQuestion
  order = MyCourseOrderInfo.make()

  /** Doesn't wait for the facts about the course, which the form doesn't need. */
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
