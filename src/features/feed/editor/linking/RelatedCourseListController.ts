/*
 * Lists the courses from the user's orders, finished ones first, and searches their titles on the
 * device.
 */
import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchMyCourseOrders } from '@/features/school/courseOrders'
import type { SchoolCourse } from '@/shared/courses/SchoolCourse'

export class RelatedCourseListController extends PagedListController<SchoolCourse> {
  protected readonly key = 'id'
  override filter = ''

  /** The server has neither pages nor a search for them. */
  protected async fetchPage() {
    const { finishList, unFinishList } = await fetchMyCourseOrders()
    // Orders without course info are left out. The order's `courseId` replaces the id inside
    // `courseInfo`, and an empty filter matches every title.
    return [...finishList, ...unFinishList]
      .flatMap(({ courseId, courseInfo }) => (courseInfo ? { ...courseInfo, id: courseId } : []))
      .filter(({ title }) => (title ?? '').includes(this.filter))
  }
}
