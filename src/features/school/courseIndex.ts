import { apiPost } from '@/net/apiClient'
import { amount, id, lenient, lenientList, record, text, whole, type RecordOf } from '@/data/records'

export const CourseListItem = record({
  id: lenient(id),
  title: lenient(text),
  img: lenient(text),
  imgUrl: lenient(text),
  startTime: lenient(text),
  courseFormatTime: lenient(text),
  minPeople: lenient(whole),
  people: lenient(whole),
  consultCount: lenient(whole),
  lessonCount: lenient(whole),
  state: lenient(whole),
  stateName: lenient(text),
  price: lenient(amount),
  categoryName: lenient(text),
})
export type CourseListItem = RecordOf<typeof CourseListItem>

const CourseIndex = record({ courseList: lenientList(CourseListItem) })

/** Not paged. */
export const fetchCourseIndex = (query: Record<string, string>) =>
  apiPost('/v2/course/index', { data: query, showLoading: true, read: CourseIndex })
