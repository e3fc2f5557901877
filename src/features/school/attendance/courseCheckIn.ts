import { id, lenient, readableItems, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { CoursePromoter } from '../courseRecords'

const lesson = { lessonName: lenient(text), lessonDate: lenient(text), sequence: lenient(whole) }

export const CourseCheckIn = record({
  /** Null after the last lesson. */
  nextLesson: record({ ...lesson, coursePromoterInfo: CoursePromoter }),
  completeLessons: readableItems(record(lesson)),
  orderNo: lenient(id),
  subOrderId: lenient(id),
})
export type CourseCheckIn = RecordOf<typeof CourseCheckIn>

/** `courseId` is the id of a `CourseOrderLesson`. */
export const fetchCourseCheckIn = (courseId: string) =>
  apiPost('/v2/course/order/scanOnCourse', { data: { courseId }, read: CourseCheckIn })
