import { id, lenient, lenientList, readableItems, record, text, truth, type RecordOf } from '@/data/records'
import type { Day } from '@/framework/calendar/calendarMonths'
import { apiPost } from '@/net/apiClient'
import { CourseLessonItem } from '../courseRecords'

export const CalendarCourse = record({
  id: lenient(id),
  name: lenient(text),
  /** The user has enrolled. */
  isPay: lenient(truth),
})
export type CalendarCourse = RecordOf<typeof CalendarCourse>

const CourseCalendarDay = record({ courseList: lenientList(CalendarCourse), date: lenient(text) })

interface TimetableQuery {
  startTime: Day
  endTime: Day
  communityId: string
}
const bodyOf = ({ startTime, endTime, communityId }: TimetableQuery) => ({
  startTime,
  endTime,
  courseType: 1,
  communityId,
})

export const fetchCourseCalendar = (query: TimetableQuery) =>
  apiPost('/v2/course/courseCalendar', { data: bodyOf(query), read: readableItems(CourseCalendarDay).read })

export const fetchLessonCalendar = (query: TimetableQuery) =>
  apiPost('/v2/courseLesson/courseLessonCalendar', {
    data: bodyOf(query),
    showLoading: true,
    read: readableItems(CourseLessonItem).read,
  })
