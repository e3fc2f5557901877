import { authorFor } from '../account/people.ts'
import { Refusal, rowsAfter, signedIn, type Call, type Routes } from '../routes.ts'
import { findPost } from './feed.ts'
import { notify } from './feedMessages.ts'
import type { Comment } from './sampleComments.ts'
import { postsOf, type Post } from './samplePosts.ts'

/** So many answers come with a comment; its own page has them all. */
const shownAnswers = 2

const answersTo = (post: Post, comment: Comment) => post.comments.filter(({ thread }) => thread === comment)

function answerOf(call: Call, post: Post, comment: Comment): object {
  const { id, author, content, time, thread, answers } = comment
  const replies = answersTo(post, comment)
  return {
    id,
    sid: post.id,
    uid: author.userId,
    author: authorFor(call, author),
    content,
    createTime: time.toLocaleString('sv').slice(0, 16),
    topCid: thread?.id ?? null,
    replyId: answers?.id ?? null,
    replyUser: answers ? authorFor(call, answers.author) : null,
    replies: replies.length,
    replyComments: replies.slice(0, shownAnswers).map((reply) => answerOf(call, post, reply)),
  }
}

function pageOf(call: Call, post: Post, comments: Comment[]) {
  const { rows, cursor } = rowsAfter(comments, call.body, 'oldest first')
  return { list: rows.map((comment) => answerOf(call, post, comment)), nextCursor: cursor ?? '-1' }
}

function find(post: Post, id: string) {
  const comment = post.comments.find((comment) => comment.id === id)
  if (!comment) throw new Refusal(500, '评论已删除')
  return comment
}

let lastId = 0

function add(call: Call, answeredId?: string) {
  const post = findPost(call, call.body.sid)
  const answers = answeredId === undefined ? undefined : find(post, answeredId)
  const comment: Comment = {
    id: `c${++lastId}`,
    author: signedIn(call),
    content: call.body.content,
    time: new Date(),
    thread: answers?.thread ?? answers,
    answers,
  }
  post.comments.push(comment)
  const [concerned, from] = [answers?.author ?? post.author, comment.author.userId]
  notify(call.world, concerned.userId, { type: 'comment', from, post, reply: comment.content })
  return answerOf(call, post, comment)
}

/** Its author may remove a comment, and so may the post's; its answers go with it. */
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
    return pageOf(call, post, answersTo(post, find(post, call.body.topCid)))
  },
  'POST /v1/feed/comment/singleComment': (call) => {
    const post = findPost(call, call.body.sid)
    return answerOf(call, post, find(post, call.body.id))
  },
  'POST /v1/feed/comment/comment': (call) => add(call),
  'POST /v1/feed/comment/reComment': (call) => add(call, call.body.replyId),
  'POST /v1/feed/comment/remove': remove,
}
