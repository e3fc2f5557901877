import {
  id,
  lenient,
  lenientList,
  readableItems,
  record,
  text,
  truth,
  whole,
  type RecordOf,
} from '@/data/records'
import { apiGet } from '@/net/apiClient'
import { SchoolCourse } from '@/shared/courses/SchoolCourse'
import { CourseLesson, CoursePromoter } from './courseRecords'

/** The user's enrolment in a course. */
export const MyCourseOrderItem = record({
  id: lenient(id),
  courseId: lenient(id),
  /** Its `id` is the id of the enrolment, not of the course. */
  courseInfo: lenient(SchoolCourse),
  lessonCount: lenient(whole),
  finishLessonCount: lenient(whole),
  currentDayHasCourse: lenient(truth),
  allowComment: lenient(truth),
})
export type MyCourseOrderItem = RecordOf<typeof MyCourseOrderItem>

const MyCourseOrderList = record({
  finishList: readableItems(MyCourseOrderItem),
  unFinishList: readableItems(MyCourseOrderItem),
})

export const fetchMyCourseOrders = (communityId?: string) =>
  apiGet('/v2/course/order/myList', { params: communityId ? { communityId } : {}, read: MyCourseOrderList })

export const CourseOrderLesson = record({
  id: lenient(id),
  /** 1: attended. */
  isCheck: lenient(whole),
  /** 1: over. */
  isOverdue: lenient(whole),
  courseLessonInfo: CourseLesson,
  coursePromoterInfo: CoursePromoter,
})
export type CourseOrderLesson = RecordOf<typeof CourseOrderLesson>

export const MyCourseOrderInfo = record({
  courseTitle: lenient(text),
  content: lenient(text),
  allowComment: lenient(truth),
  courseOrderLessonList: lenientList(CourseOrderLesson),
})
export type MyCourseOrderInfo = RecordOf<typeof MyCourseOrderInfo>

/** `id` is the id of the enrolment. */
export const fetchMyCourseOrderInfo = (id: string) =>
  apiGet('/v2/course/order/myInfo', { params: { id }, read: MyCourseOrderInfo })
