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

/** Who gives a course, as a user whom others follow. */
export const CoursePromoter = record({
  userId: lenient(id),
  name: lenient(text),
  avatar: lenient(text),
  /** A picture of them at work. */
  desc: lenient(text),
  relation: lenient(whole),
  /** How many posts they have written. */
  pub: lenient(whole),
  fans: lenient(whole),
  courseCount: lenient(whole),
})
export type CoursePromoter = RecordOf<typeof CoursePromoter>

/** A lesson as whoever takes the course has it. */
export const CourseLesson = record({
  title: lenient(text),
  /** A day and a time, with a space between them. */
  timeFormat: lenient(text),
  /** Which one of the course it is, from 1. */
  sort: lenient(whole),
})
export type CourseLesson = RecordOf<typeof CourseLesson>

/** The lessons of a course that the user was at, in one answer. */
export const fetchDoneLessons = (courseId: string) =>
  apiPost('/v2/courseLesson/list', {
    data: { courseId, isSignOut: true, orderSort: true },
    read: readableItems(CourseLesson).read,
  })

/** A lesson as the course and its timetable have it. */
export const CourseLessonItem = record({
  courseLessonId: lenient(id),
  courseId: lenient(id),
  title: lenient(text),
  coursePromoterInfo: CoursePromoter,
  /** 1: the one that the course has come to. */
  isCheck: lenient(whole),
  startTime: lenient(text),
  endTime: lenient(text),
  timeFormat: lenient(text),
  /** The user has enrolled in the course. */
  isPay: lenient(truth),
})
export type CourseLessonItem = RecordOf<typeof CourseLessonItem>

/** A course of the community school with all that its page shows. */
export const CourseInfo = record({
  id: lenient(id),
  title: lenient(text),
  /** 8: nobody can enrol any more, for the reason in `stateName`. */
  state: lenient(whole),
  stateName: lenient(text),
  joinNumber: lenient(whole),
  people: lenient(whole),
  /** With fewer it doesn't take place. */
  minPeople: lenient(whole),
  /** For one person. As the server writes it: only "0.0" is free. */
  price: lenient(amount),
  lessonCount: lenient(whole),
  /** An introduction, as HTML. */
  content: lenient(text),
  bannerUrl: lenientList(text),
  contentImageUrl: lenientList(text),
  courseFormatTime: lenient(text),
  zoneName: lenient(text),
  /** What to know before enrolling. */
  notice: lenient(text),
  lessonList: lenientList(CourseLessonItem),
  coursePromoterInfoList: lenientList(CoursePromoter),
  /** The user gives the course. */
  courseRole: lenient(truth),
  joined: lenient(truth),
  /** The user's own record of the course, once they have enrolled. */
  learnId: lenient(id),
  shareUrl: lenient(text),
  shareImg: lenient(text),
  /** Where those who take part talk. */
  imGroupChat: record({ groupId: lenient(id) }),
})
export type CourseInfo = RecordOf<typeof CourseInfo>

export const fetchCourseInfo = (id: string): Promise<CourseInfo> =>
  apiGet('/v2/course/info', { params: { id }, read: existing(CourseInfo) })
