import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { fetchWriteOffCode } from '@/shared/codes/writeOffCode'
import { CourseCheckIn, fetchCourseCheckIn } from './courseCheckIn'

export class MySchoolCourseCodeController extends BaseController {
  checkIn = CourseCheckIn.make()
  /** The picture of the code in base64; "" while there is none. */
  code = ''

  /** The page shows without the code, if that alone can't be had. */
  protected override async load(ask: Ask) {
    this.checkIn = await fetchCourseCheckIn(this.page.text('id'))
    const { orderNo, subOrderId } = this.checkIn
    const found = await ask(() => fetchWriteOffCode(orderNo ?? '', subOrderId ?? undefined)).catch(
      reportError,
    )
    this.code = found?.code ?? this.code
  }
}
