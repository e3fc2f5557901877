import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchMyCourseOrders } from '@/features/school/courseOrders'
import type { SchoolCourse } from '@/shared/courses/SchoolCourse'

/** The courses that the user has bought, those that are over first. */
export class RelatedCourseListController extends PagedListController<SchoolCourse> {
  protected readonly key = 'id'
  override filter = ''

  /** The server gives them all at once. */
  protected async fetchPage() {
    const { finishList, unFinishList } = await fetchMyCourseOrders()
    return [...finishList, ...unFinishList]
      .flatMap(({ courseId, courseInfo }) => (courseInfo ? { ...courseInfo, id: courseId } : []))
      .filter(({ title }) => (title ?? '').includes(this.filter))
  }
}
