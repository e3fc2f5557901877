import { getStoredUserId } from '@/data/storedKeys'
import type { PagedData } from '@/data/paging'
import { RouteAwareController, type Ask } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import { reportError } from '@/framework/reportError'
import { fetchMyCourseOrderInfo, type MyCourseOrderInfo } from '../courseOrders'
import { CourseInfo, fetchCourseInfo } from '../courseRecords'
import { fetchCourseReviewPage, type CourseReview } from '../courseReviews'
import { openCourseReviewEditor, openCourseReviews, openEnrolment } from '../routes'
import { requestCourseRefund } from './requestCourseRefund'
import SubmitResultSheet from './SubmitResultSheet.vue'

interface Offer {
  text: string
  /** Without it, the button is disabled. */
  run?: () => unknown
}

/** `state` of a course that is closed for enrolment. */
const closed = 8

/** The page of a course, for its teacher, a learner or a visitor. */
export class SchoolDetailController extends RouteAwareController {
  /** By default the "id" of the page. `CourseSheet` sets it. */
  courseId = ''
  course = CourseInfo.make()
  /** The first page: a learner's own reviews, or everyone's. */
  reviews: PagedData<CourseReview> | null = null
  /** Of a learner. */
  progress: MyCourseOrderInfo | null = null

  get viewer() {
    if (this.course.courseRole) return 'teacher'
    return this.course.joined ? 'learner' : 'visitor'
  }

  override onInit() {
    this.courseId ||= this.page.text('id')
  }

  /** Reviews and progress may fail; the page then works without them. */
  protected override async load(ask: Ask) {
    const course = await fetchCourseInfo(this.courseId)
    const { courseRole, joined, learnId } = course
    const userId = joined ? getStoredUserId() : ''
    const query = { currentPage: 1, numPerPage: 3, query: { courseId: this.courseId, userId } }
    const [reviews, progress] = await Promise.all([
      courseRole ? null : ask(() => fetchCourseReviewPage(query)).catch(reportError),
      joined && !courseRole ? ask(() => fetchMyCourseOrderInfo(learnId ?? '')).catch(reportError) : null,
    ])
    Object.assign(this, { course, reviews: reviews ?? null, progress: progress ?? null })
  }

  /** The main button, which depends on the viewer. */
  get offer(): Offer {
    const { course, courseId, progress } = this
    if (this.viewer === 'teacher') return { text: '查看评价', run: () => openCourseReviews(courseId) }
    if (this.viewer === 'visitor')
      return course.state === closed
        ? { text: course.stateName ?? '' }
        : { text: '立即报名', run: () => openEnrolment(course.id) }
    return progress?.allowComment
      ? { text: '立即评价', run: () => openCourseReviewEditor(courseId, course.learnId) }
      : { text: '查看评价', run: () => openCourseReviews(courseId, getStoredUserId()) }
  }

  async refund() {
    const reply = await requestCourseRefund(this.course.learnId ?? '')
    if (this.page.isOpen) void showAppBottomSheet(SubmitResultSheet, reply)
  }

  /** Free enrolments change the number of places as well. */
  protected override watches(): Marker[] {
    return [...super.watches(), 'courses']
  }
}
