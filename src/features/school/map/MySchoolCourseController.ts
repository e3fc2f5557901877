import { BaseController } from '@/framework/controllers/BaseController'
import { markCoursesChanged, type Marker } from '@/framework/controllers/dataChanged'
import { fetchMyCourseOrderInfo, MyCourseOrderInfo, type CourseOrderLesson } from '../courseOrders'
import { openCheckInCode } from '../routes'

/** The learning map of a course. */
export class MySchoolCourseController extends BaseController {
  order = MyCourseOrderInfo.make()

  protected override async load() {
    this.order = await fetchMyCourseOrderInfo(this.page.text('id'))
  }

  protected override watches(): Marker[] {
    return ['courses']
  }

  /** The code is scanned by another phone, so the lesson may have changed. */
  async signIn(lesson: CourseOrderLesson) {
    await openCheckInCode(lesson.id ?? '')
    markCoursesChanged()
  }
}
