import { pagedData, type PageQuery } from '@/data/paging'
import { lenient, readableItems, record, truth } from '@/data/records'
import { apiGet, apiPost } from '@/net/apiClient'
import { SchoolCourse } from '@/shared/courses/SchoolCourse'

const PromoterCourseList = record({
  finishList: readableItems(SchoolCourse),
  unFinishList: readableItems(SchoolCourse),
  currentDayHasLesson: lenient(truth),
})

export const fetchPromoterCourses = () =>
  apiGet('/v2/course/promoterCourseList', { read: PromoterCourseList })

/** The courses of any teacher. The query has the `userId`. */
export const fetchPromoterCoursePage = (query: PageQuery) =>
  apiPost('/v2/course/promoterCoursePage', { data: query, read: pagedData(SchoolCourse) })
