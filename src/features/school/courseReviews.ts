import { pagedData, type PageQuery } from '@/data/paging'
import { id, lenient, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'

export const CourseReview = record({
  id: lenient(id),
  userNick: lenient(text),
  userPhoto: lenient(text),
  createTime: lenient(text),
  content: lenient(text),
})
export type CourseReview = RecordOf<typeof CourseReview>

/** The query has a `userId`, which is "" for the reviews of all users. */
export const fetchCourseReviewPage = (query: PageQuery) =>
  apiPost('/v2/courseEvaluate/page', { data: query, read: pagedData(CourseReview) })

export const saveCourseReview = (courseId: string, content: string) =>
  apiPost('/v2/courseEvaluate/save', { data: { courseId, content } })
