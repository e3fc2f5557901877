import { pagedData, type PageQuery } from '@/data/paging'
import { apiPost } from '@/net/apiClient'
import { SchoolCourse } from '@/shared/courses/SchoolCourse'

/** The courses that a user teaches. */
export const fetchPromoterCoursePage = (query: PageQuery) =>
  apiPost('/v2/course/promoterCoursePage', { data: query, read: pagedData(SchoolCourse) })
