import { lenientAuthorship } from '@/data/authorship'
import { apiGet, apiPost } from '@/net/apiClient'
import {
  id,
  lenient,
  readableItems,
  readOnly,
  record,
  text,
  whole,
  writeOnly,
  type RecordOf,
} from '@/data/records'

export const CommunityBookedQuantity = record({
  activityQuantity: lenient(whole),
  communityDayQuantity: lenient(whole),
  courseQuantity: lenient(whole),
})
export type CommunityBookedQuantity = RecordOf<typeof CommunityBookedQuantity>

export const CommunityRecommendItem = record({
  consultQuantity: lenient(whole),
  coverImg: lenient(text),
  createTime: lenient(text),
  id: lenient(id),
  lessonQuantity: lenient(whole),
  tagList: writeOnly,
  timeline: lenient(text),
  title: lenient(text),
  type: lenient(whole),
  typeDesc: lenient(text),
  jumpUrl: readOnly(lenient(text)),
})
export type CommunityRecommendItem = RecordOf<typeof CommunityRecommendItem>

const TaskOption = record({
  ...lenientAuthorship,
  appUrl: lenient(text),
  id: lenient(id),
  isDelete: lenient(whole),
  /** Text of the button. */
  linkName: lenient(text),
  miniUrl: lenient(text),
  name: lenient(text),
  point: lenient(whole),
  taskId: lenient(id),
  /** 0: `value` multiplies the points; otherwise it is added to them. */
  rule: readOnly(lenient(whole)),
  value: readOnly(lenient(whole)),
})

export const CommunityTask = record({
  ...lenientAuthorship,
  endTime: lenient(text),
  id: lenient(id),
  name: lenient(text),
  startTime: lenient(text),
  state: lenient(whole),
  taskOptionList: readableItems(TaskOption),
})
export type CommunityTask = RecordOf<typeof CommunityTask>

export const fetchCommunityBookedQuantity = (communityId: string) =>
  apiGet('/v1/community/queryBookedQuantity', { params: { communityId }, read: CommunityBookedQuantity })

export const fetchCommunityRecommendData = (communityId: string) =>
  apiGet('/v1/community/queryRecommendData', {
    params: { communityId },
    read: readableItems(CommunityRecommendItem).read,
  })

export const fetchCommunityTasks = (communityId: string) =>
  apiPost('/v1/community/task/list', { data: { communityId }, read: readableItems(CommunityTask).read })
