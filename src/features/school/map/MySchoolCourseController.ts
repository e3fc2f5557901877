import { BaseController } from '@/framework/controllers/BaseController'
import { markCoursesChanged, type Marker } from '@/framework/controllers/dataChanged'
import { fetchMyCourseOrderInfo, MyCourseOrderInfo, type CourseOrderLesson } from '../courseOrders'
import { openCheckInCode } from '../routes'

/** The way through a course that the user takes. */
export class MySchoolCourseController extends BaseController {
  order = MyCourseOrderInfo.make()

  protected override async load() {
    this.order = await fetchMyCourseOrderInfo(this.page.text('id'))
  }

  protected override watches(): Marker[] {
    return ['courses']
  }

  /** The code is scanned on another phone: only the server knows whether it was. */
  async signIn(lesson: CourseOrderLesson) {
    await openCheckInCode(lesson.id ?? '')
    markCoursesChanged()
  }
}
