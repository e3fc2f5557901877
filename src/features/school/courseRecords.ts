import {
  amount,
  existing,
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
import { apiGet, apiPost } from '@/net/apiClient'

/** The teacher of a course. */
export const CoursePromoter = record({
  userId: lenient(id),
  name: lenient(text),
  avatar: lenient(text),
  /** URL of a picture. */
  desc: lenient(text),
  relation: lenient(whole),
  /** Number of posts. */
  pub: lenient(whole),
  fans: lenient(whole),
  courseCount: lenient(whole),
})
export type CoursePromoter = RecordOf<typeof CoursePromoter>

export const CourseLesson = record({
  title: lenient(text),
  /** Day and time, separated by a space. */
  timeFormat: lenient(text),
  sort: lenient(whole),
})
export type CourseLesson = RecordOf<typeof CourseLesson>

export const fetchDoneLessons = (courseId: string) =>
  apiPost('/v2/courseLesson/list', {
    data: { courseId, isSignOut: true, orderSort: true },
    read: readableItems(CourseLesson).read,
  })

export const CourseLessonItem = record({
  courseLessonId: lenient(id),
  courseId: lenient(id),
  title: lenient(text),
  coursePromoterInfo: CoursePromoter,
  /** 1: the current lesson. */
  isCheck: lenient(whole),
  startTime: lenient(text),
  endTime: lenient(text),
  timeFormat: lenient(text),
  /** The user has enrolled in the course. */
  isPay: lenient(truth),
})
export type CourseLessonItem = RecordOf<typeof CourseLessonItem>

export const CourseInfo = record({
  id: lenient(id),
  title: lenient(text),
  /** 8: closed for enrolment, for the reason in `stateName`. */
  state: lenient(whole),
  stateName: lenient(text),
  joinNumber: lenient(whole),
  people: lenient(whole),
  minPeople: lenient(whole),
  /** Per person, in the server's notation: only "0.0" is free. */
  price: lenient(amount),
  lessonCount: lenient(whole),
  /** HTML. */
  content: lenient(text),
  bannerUrl: lenientList(text),
  contentImageUrl: lenientList(text),
  courseFormatTime: lenient(text),
  zoneName: lenient(text),
  notice: lenient(text),
  lessonList: lenientList(CourseLessonItem),
  coursePromoterInfoList: lenientList(CoursePromoter),
  /** The user teaches the course. */
  courseRole: lenient(truth),
  joined: lenient(truth),
  /** Id of the user's enrolment. */
  learnId: lenient(id),
  shareUrl: lenient(text),
  shareImg: lenient(text),
  imGroupChat: record({ groupId: lenient(id) }),
})
export type CourseInfo = RecordOf<typeof CourseInfo>

export const fetchCourseInfo = (id: string): Promise<CourseInfo> =>
  apiGet('/v2/course/info', { params: { id }, read: existing(CourseInfo) })
