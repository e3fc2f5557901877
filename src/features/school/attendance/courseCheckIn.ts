import { id, lenient, readableItems, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { CoursePromoter } from '../courseRecords'

const lesson = { lessonName: lenient(text), lessonDate: lenient(text), sequence: lenient(whole) }

/** What a learner shows at a lesson: which one it is, and the order whose code is scanned. */
export const CourseCheckIn = record({
  /** None after the last. */
  nextLesson: record({ ...lesson, coursePromoterInfo: CoursePromoter }),
  completeLessons: readableItems(record(lesson)),
  orderNo: lenient(id),
  subOrderId: lenient(id),
})
export type CourseCheckIn = RecordOf<typeof CourseCheckIn>

/** By the id of the lesson in the learner's own record of the course. */
export const fetchCourseCheckIn = (courseId: string) =>
  apiPost('/v2/course/order/scanOnCourse', { data: { courseId }, read: CourseCheckIn })
