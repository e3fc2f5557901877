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

/** A course that the user has enrolled in. */
export const MyCourseOrderItem = record({
  id: lenient(id),
  courseId: lenient(id),
  /** Its `id` is that of the user's own record of the course. */
  courseInfo: lenient(SchoolCourse),
  lessonCount: lenient(whole),
  /** How many lessons the user was at. */
  finishLessonCount: lenient(whole),
  currentDayHasCourse: lenient(truth),
  allowComment: lenient(truth),
})
export type MyCourseOrderItem = RecordOf<typeof MyCourseOrderItem>

const MyCourseOrderList = record({
  finishList: readableItems(MyCourseOrderItem),
  unFinishList: readableItems(MyCourseOrderItem),
})

/** In one answer; those of one community, where its id is given. */
export const fetchMyCourseOrders = (communityId?: string) =>
  apiGet('/v2/course/order/myList', { params: communityId ? { communityId } : {}, read: MyCourseOrderList })

/** A lesson of a course that the user takes, with their own place in it. */
export const CourseOrderLesson = record({
  id: lenient(id),
  /** 1: the user was there. */
  isCheck: lenient(whole),
  /** 1: it is over. */
  isOverdue: lenient(whole),
  courseLessonInfo: CourseLesson,
  coursePromoterInfo: CoursePromoter,
})
export type CourseOrderLesson = RecordOf<typeof CourseOrderLesson>

/** How far the user has come in a course. */
export const MyCourseOrderInfo = record({
  courseTitle: lenient(text),
  content: lenient(text),
  allowComment: lenient(truth),
  courseOrderLessonList: lenientList(CourseOrderLesson),
})
export type MyCourseOrderInfo = RecordOf<typeof MyCourseOrderInfo>

/** By the id of the user's own record of the course. */
export const fetchMyCourseOrderInfo = (id: string) =>
  apiGet('/v2/course/order/myInfo', { params: { id }, read: MyCourseOrderInfo })
