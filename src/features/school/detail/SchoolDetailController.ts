import { getStoredUserId } from '@/data/storedKeys'
import type { PagedData } from '@/data/paging'
import { RouteAwareController, type Ask } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import { reportError } from '@/framework/reportError'
import { fetchMyCourseOrderInfo, type MyCourseOrderInfo } from '../courseOrders'
import { CourseInfo, fetchCourseInfo } from '../courseRecords'
import { fetchCourseReviewPage, type CourseReview } from '../courseReviews'
import { holdsPlace, orderKey, unpaidOrders } from '../enrolment/unpaidOrders'
import { openCourseReviewEditor, openCourseReviews, openEnrolment } from '../routes'
import { requestCourseRefund } from './requestCourseRefund'
import SubmitResultSheet from './SubmitResultSheet.vue'

interface MainButton {
  text: string
  run?: () => unknown
}

const closed = 8

export class SchoolDetailController extends RouteAwareController {
  courseId = ''
  course = CourseInfo.make()
  reviews: PagedData<CourseReview> | null = null
  progress: MyCourseOrderInfo | null = null
  /** A full course is still open to a user whose unpaid order has the last place. */
  private isOpen = true

  get viewer() {
    if (this.course.courseRole) return 'teacher'
    return this.course.joined ? 'learner' : 'visitor'
  }

  override onInit() {
    this.courseId ||= this.page.text('id')
  }

  protected override async load(ask: Ask) {
    const course = await fetchCourseInfo(this.courseId)
    const { courseRole, joined, learnId } = course
    // Paid elsewhere or confirmed late. After a refund, the user enrols anew.
    if (joined) unpaidOrders.delete(orderKey(this.courseId))
    const userId = joined ? getStoredUserId() : ''
    const query = { currentPage: 1, numPerPage: 3, query: { courseId: this.courseId, userId } }
    const [reviews, progress, isOpen] = await Promise.all([
      courseRole ? null : ask(() => fetchCourseReviewPage(query)).catch(reportError),
      joined && !courseRole ? ask(() => fetchMyCourseOrderInfo(learnId ?? '')).catch(reportError) : null,
      course.state !== closed || ask(() => holdsPlace(this.courseId)).catch(reportError),
    ])
    Object.assign(this, { course, reviews: reviews ?? null, progress: progress ?? null })
    // If the request fails, the enrolment asks again.
    this.isOpen = isOpen ?? true
  }

  get mainButton(): MainButton {
    const { course, courseId, progress } = this
    if (this.viewer === 'teacher') return { text: '查看评价', run: () => openCourseReviews(courseId) }
    if (this.viewer === 'visitor')
      return this.isOpen
        ? { text: '立即报名', run: () => openEnrolment(course.id) }
        : { text: course.stateName ?? '' }
    return progress?.allowComment
      ? { text: '立即评价', run: () => openCourseReviewEditor(courseId, course.learnId) }
      : { text: '查看评价', run: () => openCourseReviews(courseId, getStoredUserId()) }
  }

  async refund() {
    const reply = await requestCourseRefund(this.course.learnId ?? '')
    if (this.page.isOpen) void showAppBottomSheet(SubmitResultSheet, reply)
  }

  protected override watches(): Marker[] {
    return [...super.watches(), 'courses']
  }
}
