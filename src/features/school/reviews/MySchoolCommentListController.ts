import type { PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchCourseReviewPage, type CourseReview } from '../courseReviews'

export class MySchoolCommentListController extends PagedListController<CourseReview> {
  protected readonly key = 'id'
  count = 0

  protected override query() {
    return { courseId: this.page.text('id') || null, userId: this.page.text('userId') }
  }

  protected async fetchPage(query: PageQuery) {
    const page = await fetchCourseReviewPage(query)
    this.count = page.totalCount
    return page
  }
}
