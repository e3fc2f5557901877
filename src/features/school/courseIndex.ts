import { apiPost } from '@/net/apiClient'
import { amount, id, lenient, lenientList, record, text, whole, type RecordOf } from '@/data/records'

/** A course of the community school as lists show it. */
export const CourseListItem = record({
  id: lenient(id),
  title: lenient(text),
  img: lenient(text),
  imgUrl: lenient(text),
  startTime: lenient(text),
  /** When the course takes place, as a text to show. */
  courseFormatTime: lenient(text),
  minPeople: lenient(whole),
  people: lenient(whole),
  /** How many have asked about the course. */
  consultCount: lenient(whole),
  lessonCount: lenient(whole),
  /** 8: every place is taken. */
  state: lenient(whole),
  stateName: lenient(text),
  price: lenient(amount),
  categoryName: lenient(text),
})
export type CourseListItem = RecordOf<typeof CourseListItem>

const CourseIndex = record({ courseList: lenientList(CourseListItem) })

/** Every course that matches, in one answer. */
export const fetchCourseIndex = (query: Record<string, string>) =>
  apiPost('/v2/course/index', { data: query, showLoading: true, read: CourseIndex })
