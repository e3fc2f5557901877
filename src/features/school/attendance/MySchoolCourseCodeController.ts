import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { fetchWriteOffCode } from '@/shared/codes/writeOffCode'
import { CourseCheckIn, fetchCourseCheckIn } from './courseCheckIn'

export class MySchoolCourseCodeController extends BaseController {
  checkIn = CourseCheckIn.make()
  /** A base64 image, or "". */
  code = ''

  protected override async load(ask: Ask) {
    this.checkIn = await fetchCourseCheckIn(this.page.text('id'))
    const { orderNo, subOrderId } = this.checkIn
    const found = await ask(() => fetchWriteOffCode(orderNo ?? '', subOrderId ?? undefined)).catch(
      reportError,
    )
    this.code = found?.code ?? this.code
  }
}
