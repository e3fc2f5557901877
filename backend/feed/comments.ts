import { authorFor } from '../account/people.ts'
import { Refusal, rowsAfter, signedIn, type Call, type Routes } from '../routes.ts'
import { findPost } from './feed.ts'
import { notify } from './feedMessages.ts'
import type { Comment } from './sampleComments.ts'
import { postsOf, type Post } from './samplePosts.ts'

const shownReplies = 2

const repliesTo = (post: Post, comment: Comment) => post.comments.filter(({ thread }) => thread === comment)

function responseOf(call: Call, post: Post, comment: Comment): object {
  const { id, author, content, time, thread, repliedTo } = comment
  const replies = repliesTo(post, comment)
  return {
    id,
    sid: post.id,
    uid: author.userId,
    author: authorFor(call, author),
    content,
    createTime: time.toLocaleString('sv').slice(0, 16),
    topCid: thread?.id ?? null,
    replyId: repliedTo?.id ?? null,
    replyUser: repliedTo ? authorFor(call, repliedTo.author) : null,
    replies: replies.length,
    replyComments: replies.slice(0, shownReplies).map((reply) => responseOf(call, post, reply)),
  }
}

function pageOf(call: Call, post: Post, comments: Comment[]) {
  const { rows, cursor } = rowsAfter(comments, call.body, 'oldest first')
  return { list: rows.map((comment) => responseOf(call, post, comment)), nextCursor: cursor ?? '-1' }
}

function find(post: Post, id: string) {
  const comment = post.comments.find((comment) => comment.id === id)
  if (!comment) throw new Refusal(500, '评论已删除')
  return comment
}

let lastId = 0

function add(call: Call, repliedId?: string) {
  const post = findPost(call, call.body.sid)
  const repliedTo = repliedId === undefined ? undefined : find(post, repliedId)
  const comment: Comment = {
    id: `c${++lastId}`,
    author: signedIn(call),
    content: call.body.content,
    // Pages of comments need different times.
    time: new Date(Math.max(Date.now(), Number(post.comments.at(-1)?.time ?? 0) + 1)),
    thread: repliedTo?.thread ?? repliedTo,
    repliedTo,
  }
  post.comments.push(comment)
  const [concerned, from] = [repliedTo?.author ?? post.author, comment.author.userId]
  notify(call.world, concerned.userId, { type: 'comment', from, post, reply: comment.content })
  return responseOf(call, post, comment)
}

function remove(call: Call) {
  const { userId } = signedIn(call)
  const post = postsOf(call.world).find(({ comments }) => comments.some(({ id }) => id === call.body.cid))
  if (!post) throw new Refusal(500, '评论已删除')
  const comment = find(post, call.body.cid)
  if (![comment.author.userId, post.author.userId].includes(userId))
    throw new Refusal(500, '只能删除自己的评论')
  post.comments = post.comments.filter((other) => other !== comment && other.thread !== comment)
}

export const commentRoutes: Routes = {
  'POST /v1/feed/comment/list': (call) => {
    const post = findPost(call, call.body.sid)
    return pageOf(
      call,
      post,
      post.comments.filter(({ thread }) => !thread),
    )
  },
  'POST /v1/feed/comment/replyList': (call) => {
    const post = findPost(call, call.body.sid)
    return pageOf(call, post, repliesTo(post, find(post, call.body.topCid)))
  },
  'POST /v1/feed/comment/singleComment': (call) => {
    const post = findPost(call, call.body.sid)
    return responseOf(call, post, find(post, call.body.id))
  },
  'POST /v1/feed/comment/comment': (call) => add(call),
  'POST /v1/feed/comment/reComment': (call) => add(call, call.body.replyId),
  'POST /v1/feed/comment/remove': remove,
}
