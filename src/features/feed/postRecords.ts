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

/** The user shown with a post, a comment or a message. */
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
  /** Between the one who looks and this user: 0 none, 1 following, 2 mutual, 3 follows you. */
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
  /** 1: the user likes the post. */
  isLike: whole,
  isRecommend: whole,
  isTop: whole,
  likes: whole,
  medias: text,
  /** 0: pictures; 1: a video. */
  mediasType: whole,
  /** The addresses of the pictures, or of the video. */
  mediasVOs: list(text),
  normalMediasVOs: list(text),
  shares: whole,
  /** The ids of the activities that the post names, with commas between them. */
  tids: text,
  /** The same of its courses. */
  cids: readOnly(text),
  timeStr: text,
  title: text,
  topicList: anyList,
  topicVOS: anyList,
  uid: id,
  views: whole,
  /** The number of views as it is shown. */
  viewsStr: text,
  /** The place. */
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
  /** Whom a reply answers. */
  replyUser: FeedAuthor,
  /** The post. */
  sid: id,
  topCid: id,
  type: whole,
  uid: id,
}

/** A comment on a post, or a reply to one. */
export interface PostComment extends RecordOf<RecordType<typeof commentFields>> {
  replyComments: PostComment[]
}

const replies: Rule<PostComment[]> = {
  name: 'list of record',
  read: (json) => list<PostComment>(PostComment).read(json),
  write: (held) => list<PostComment>(PostComment).write(held),
}
export const PostComment = record({ ...commentFields, replyComments: replies })
