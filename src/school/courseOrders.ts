import { id, lenient, readableItems, record, truth, whole, type RecordOf } from '@/data/records'
import { apiGet } from '@/net/apiClient'
import { SchoolCourse } from '@/shared/courses/SchoolCourse'

/** A course that the user has enrolled in. */
export const MyCourseOrderItem = record({
  id: lenient(id),
  courseId: lenient(id),
  courseInfo: lenient(SchoolCourse),
  lessonCount: lenient(whole),
  finishLessonCount: lenient(whole),
  currentDayHasCourse: lenient(truth),
  allowComment: lenient(truth),
})
export type MyCourseOrderItem = RecordOf<typeof MyCourseOrderItem>

const MyCourseOrderList = record({
  finishList: readableItems(MyCourseOrderItem),
  unFinishList: readableItems(MyCourseOrderItem),
})

/** In one answer; those of one community, where its id is given. */
export const fetchMyCourseOrders = (communityId?: string) =>
  apiGet('/v2/course/order/myList', { params: communityId ? { communityId } : {}, read: MyCourseOrderList })
