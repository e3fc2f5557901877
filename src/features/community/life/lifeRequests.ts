import { apiGet, apiPost } from '@/net/apiClient'
import { pagedData } from '@/data/paging'
import { readableItems } from '@/data/records'
import { Activity } from '@/shared/activities/activityRecords'
import { SchoolCourse } from '@/shared/courses/SchoolCourse'

/** The activities that the neighbourhood is invited to. */
export const fetchActivityIndexPage = () =>
  apiPost('/v2/activity/pageIndex', {
    data: { currentPage: 1, numPerPage: 99 },
    openToGuests: true,
    read: (json) => pagedData(Activity)(json).list,
  })

export const fetchRecommendCourses = (communityId: string) =>
  apiGet('/v1/community/queryRecommendCourse', {
    params: { communityId },
    openToGuests: true,
    read: readableItems(SchoolCourse).read,
  })
