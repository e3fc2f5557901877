import { apiGet, apiPost } from '@/net/apiClient'
import { pagedData } from '@/data/paging'
import { any, each, lenient, readableItems, record, text, whole, type RecordOf } from '@/data/records'
import { SchoolCourse } from '@/shared/courses/SchoolCourse'

const InvitedActivity = record({
  ...each(lenient(text), 'activityName', 'id', 'indexImg', 'showFormatTime', 'showState'),
  showStateCode: lenient(whole),
  ...each(any, 'publisher', 'zone'),
})
export type InvitedActivity = RecordOf<typeof InvitedActivity>

export const fetchActivityIndexPage = () =>
  apiPost('/v2/activity/pageIndex', {
    data: { currentPage: 1, numPerPage: 99 },
    openToGuests: true,
    read: (json) => pagedData(InvitedActivity)(json).list,
  })

export const fetchRecommendCourses = (communityId: string) =>
  apiGet('/v1/community/queryRecommendCourse', {
    params: { communityId },
    openToGuests: true,
    read: readableItems(SchoolCourse).read,
  })
