import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchPromoterCoursePage } from '@/features/school/promoterCourses'
import type { SchoolCourse } from '@/shared/courses/SchoolCourse'

export class UserCourseListController extends PagedListController<SchoolCourse> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchPromoterCoursePage
  userId = ''

  protected override query() {
    return { userId: this.userId }
  }
}
