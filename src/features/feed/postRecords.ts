import { Activity } from '@/shared/activities/activityRecords'
import { authorship, lenientAuthorship } from '@/data/authorship'
import {
  any,
  anyList,
  id,
  lenient,
  list,
  readableItems,
  readOnly,
  record,
  text,
  truth,
  whole,
  type RecordOf,
  type RecordType,
  type Rule,
} from '@/data/records'
import { SchoolCourse } from '@/shared/courses/SchoolCourse'

export const FeedAuthor = record({
  ...lenientAuthorship,
  activityNumber: lenient(whole),
  avatarUrl: lenient(text),
  couponNumber: lenient(whole),
  id: lenient(text),
  isLeaderAdmin: lenient(truth),
  isTruePhone: lenient(whole),
  level: lenient(text),
  nickName: lenient(text),
  openId: lenient(text),
  state: lenient(whole),
  ticketNumber: lenient(whole),
  userId: lenient(text),
  /** 0: none; 1: the viewer follows this user; 2: mutual; 3: this user follows the viewer. */
  relation: lenient(whole),
})
export type FeedAuthor = RecordOf<typeof FeedAuthor>

export const Post = record({
  ...authorship,
  activityVOS: readableItems(Activity),
  courseVOS: readableItems(SchoolCourse),
  address: text,
  author: FeedAuthor,
  categoryId: id,
  cityCode: text,
  collects: whole,
  commentVOS: anyList,
  comments: whole,
  content: text,
  cover: text,
  diyWeight: whole,
  id,
  isCollect: whole,
  isLike: whole,
  isRecommend: whole,
  isTop: whole,
  likes: whole,
  medias: text,
  /** 0: pictures; 1: a video. */
  mediasType: whole,
  /** URLs of the pictures, or of the video. */
  mediasVOs: list(text),
  normalMediasVOs: list(text),
  shares: whole,
  /** Ids of the linked activities, separated by commas. */
  tids: text,
  /** Ids of the linked courses, separated by commas. */
  cids: readOnly(text),
  timeStr: text,
  title: text,
  topicList: anyList,
  topicVOS: anyList,
  uid: id,
  views: whole,
  /** The formatted number of views, such as "1.2万". */
  viewsStr: text,
  zone: any,
  zoneId: id,
  ipLocation: lenient(text),
})
export type Post = RecordOf<typeof Post>

const commentFields = {
  ...authorship,
  author: FeedAuthor,
  content: text,
  id,
  isLike: whole,
  likes: whole,
  ouid: id,
  parentComment: any,
  replies: whole,
  replyId: id,
  /** The author of the comment that this one replies to. */
  replyUser: FeedAuthor,
  /** Id of the post. */
  sid: id,
  topCid: id,
  type: whole,
  uid: id,
}

export interface PostComment extends RecordOf<RecordType<typeof commentFields>> {
  replyComments: PostComment[]
}

const replies: Rule<PostComment[]> = {
  name: 'list of record',
  read: (json) => list<PostComment>(PostComment).read(json),
  write: (held) => list<PostComment>(PostComment).write(held),
}
export const PostComment = record({ ...commentFields, replyComments: replies })
