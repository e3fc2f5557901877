import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchPromoterCoursePage } from '@/features/school/promoterCourses'
import type { SchoolCourse } from '@/shared/courses/SchoolCourse'

/** What a user teaches. */
export class UserCourseListController extends PagedListController<SchoolCourse> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchPromoterCoursePage
  userId = ''

  protected override query() {
    return { userId: this.userId }
  }
}
