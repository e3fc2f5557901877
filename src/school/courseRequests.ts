import { existing } from '@/data/records'
import { apiGet } from '@/net/apiClient'
import { CourseInfo } from './courseRecords'

export const fetchCourseInfo = (id: string): Promise<CourseInfo> =>
  apiGet('/v2/course/info', { params: { id }, read: existing(CourseInfo) })
