import { readableItems } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { CourseLesson } from './courseRecords'

/** Those of a course that the user was at, in one answer. */
export const fetchDoneLessons = (courseId: string) =>
  apiPost('/v2/courseLesson/list', {
    data: { courseId, isSignOut: true, orderSort: true },
    read: readableItems(CourseLesson).read,
  })
