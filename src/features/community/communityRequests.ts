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

/** How much of what a community offers the user has booked. */
export const CommunityBookedQuantity = record({
  activityQuantity: lenient(whole),
  communityDayQuantity: lenient(whole),
  courseQuantity: lenient(whole),
})
export type CommunityBookedQuantity = RecordOf<typeof CommunityBookedQuantity>

/** Something that a community recommends. */
export const CommunityRecommendItem = record({
  consultQuantity: lenient(whole),
  coverImg: lenient(text),
  createTime: lenient(text),
  id: lenient(id),
  lessonQuantity: lenient(whole),
  tagList: writeOnly,
  /** When it takes place, in words. */
  timeline: lenient(text),
  title: lenient(text),
  /** 8: every place is taken. */
  type: lenient(whole),
  typeDesc: lenient(text),
  /** The app link to it. */
  jumpUrl: readOnly(lenient(text)),
})
export type CommunityRecommendItem = RecordOf<typeof CommunityRecommendItem>

/** A step of a task, and where it is done. */
const TaskOption = record({
  ...lenientAuthorship,
  appUrl: lenient(text),
  id: lenient(id),
  isDelete: lenient(whole),
  /** The text of its button. */
  linkName: lenient(text),
  miniUrl: lenient(text),
  name: lenient(text),
  point: lenient(whole),
  taskId: lenient(id),
  /** 0: the reward is a factor, anything else: it is added. */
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
