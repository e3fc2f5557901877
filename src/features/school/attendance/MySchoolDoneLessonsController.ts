import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchDoneLessons, type CourseLesson } from '../courseRecords'

export class MySchoolDoneLessonsController extends PagedListController<CourseLesson> {
  protected readonly key = null

  /** The server gives them all at once. */
  protected fetchPage() {
    return fetchDoneLessons(this.page.text('id'))
  }
}
