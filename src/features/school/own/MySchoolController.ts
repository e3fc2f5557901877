import { getStoredUserId } from '@/data/storedKeys'
import { RouteAwareController } from '@/framework/controllers/BaseController'
import { markCoursesChanged, type Marker } from '@/framework/controllers/dataChanged'
import { fetchMyCourseOrders } from '../courseOrders'
import { fetchPromoterCourses } from '../promoterCourses'
import { openCourseReviewEditor, openCourseReviews, openLesson } from '../routes'
import { learntCourse, taughtCourse, type OwnCourse } from './ownCourses'

export class MySchoolController extends RouteAwareController {
  running: OwnCourse[] = []
  finished: OwnCourse[] = []
  canTeach = false

  get isLearner() {
    return this.page.text('identity') !== '1'
  }

  protected override async load() {
    if (this.isLearner) {
      const { unFinishList, finishList } = await fetchMyCourseOrders(this.page.text('communityId'))
      this.running = unFinishList.map(learntCourse)
      this.finished = finishList.map(learntCourse)
    } else {
      const { unFinishList, finishList, currentDayHasLesson } = await fetchPromoterCourses()
      this.running = unFinishList.map(taughtCourse)
      this.finished = finishList.map(taughtCourse)
      this.canTeach = currentDayHasLesson === true
    }
  }

  protected override watches(): Marker[] {
    return [...super.watches(), 'courses']
  }

  async takeStep({ id, recordId, step }: OwnCourse) {
    if (step === 'signIn') await this.attend('0', recordId ?? '')
    else if (step === 'review') await openCourseReviewEditor(id, recordId)
    else await openCourseReviews(id, getStoredUserId())
  }

  teach() {
    return this.attend('1')
  }

  /** Reloads the courses afterwards: other participants may have changed the lesson. */
  private async attend(identity: string, recordId?: string) {
    await openLesson(identity, recordId)
    markCoursesChanged()
  }
}
