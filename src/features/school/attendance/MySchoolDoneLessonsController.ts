import { PagedListController } from '@/framework/controllers/PagedListController'
import { fetchDoneLessons, type CourseLesson } from '../courseRecords'

export class MySchoolDoneLessonsController extends PagedListController<CourseLesson> {
  protected readonly key = null

  protected fetchPage() {
    return fetchDoneLessons(this.page.text('id'))
  }
}
