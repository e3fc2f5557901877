import { expect, test } from 'vitest'
import { nextTick } from 'vue'
import { now } from '@/framework/controllers/dataChanged'
import { attachToPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { fetchPostDetail } from '../detail/postRequests'
import { fetchFeedPage } from '../lists/feedRequests'
import { addComments, commentsOf } from '../postCounts'
import { PostComment } from '../postRecords'
import { CommentDetailController } from './CommentDetailController'
import { CommentListController } from './CommentListController'
import { commentOnPost, removeComment, replyToComment } from './commentRequests'
import { dropComment, threadOf } from './commentThreads'
import { countReply } from './countComments'
import { sendComment, sendReply } from './sendComment'

const around = useBackend()

/** A post with many comments, one of them with a long thread. */
const postId = '10096'

const open = (fields: Partial<CommentListController> = {}) =>
  attachToPage(Object.assign(new CommentListController(), { postId }, fields))
const ids = (list: CommentListController) => list.items?.map(({ id }) => id)

test('loads comments page by page and keeps the place of the user’s own', async () => {
  const comments = open()
  await comments.loadList({ refresh: true })
  expect([comments.items?.length, comments.hasMore]).toEqual([5, true])

  const own = await commentOnPost(postId, '明天去')
  comments.add(own)
  while (comments.hasMore) await comments.loadList()
  expect(ids(comments)?.indexOf(own.id)).toBe(5)
  expect(new Set(ids(comments)).size).toBe(comments.items?.length)

  const again = open()
  await again.loadList({ refresh: true })
  while (again.hasMore) await again.loadList()
  expect(new Set(ids(again))).toEqual(new Set(ids(comments)))
})

test('keeps a comment that was sent before the first page loaded', async () => {
  const comments = open()
  const own = await commentOnPost(postId, '先说一句')
  comments.add(own)
  await comments.loadList({ refresh: true })
  expect([comments.items?.length, ids(comments)?.at(-1), comments.hasMore]).toEqual([6, own.id, true])
})

test('ends the list at a page without a cursor, not at a short one', async () => {
  const path = '/v1/feed/comment/list'
  const answer = (id: string, nextCursor?: string) =>
    around.backend.answer({ path, body: { code: 200, data: { list: [{ id }], nextCursor } } })
  const comments = open()
  await answer('a', '7')
  await comments.loadList({ refresh: true })
  expect(comments.hasMore).toBe(true)
  await answer('b')
  await comments.loadList()
  expect([ids(comments), comments.hasMore]).toEqual([['a', 'b'], false])
  const requests = await around.backend.requests(path)
  expect(requests.map(({ body }) => body)).toEqual([
    { sid: postId, cursor: '0', count: 5 },
    { sid: postId, cursor: '7', count: 5 },
  ])
})

test('drops a removed comment from every list and from the count of its post', async () => {
  const { list } = await fetchFeedPage('recommended', { currentPage: 1, numPerPage: 10 })
  const post = list.find(({ id }) => id === postId)!
  const own = await commentOnPost(postId, '写错了')
  addComments(postId, 1)
  expect(commentsOf(post)).toBe(post.comments! + 1)

  const lists = [open(), open()]
  lists.forEach((comments) => comments.add(own))
  await removeComment(own.id!)
  dropComment(own)
  addComments(postId, -1)
  await nextTick()
  expect([lists.map(ids), commentsOf(post)]).toEqual([[[], []], post.comments])
})

test('offers more comments after all that show were removed', async () => {
  const quietPost = '10091'
  for (const text of '一二三四五六七') await commentOnPost(quietPost, text)
  const comments = open({ postId: quietPost })
  await comments.loadList({ refresh: true })
  comments.items!.forEach(dropComment)
  await nextTick()
  expect([ids(comments), comments.hasMore]).toEqual([[], true])
  await comments.loadList()
  expect(comments.items!.map(({ content }) => content).join('')).toBe('六七')
})

test('doesn’t count comments twice that a reloaded post already includes', async () => {
  const quietPost = '10091'
  const thread = await commentOnPost(quietPost, '有人拼车吗')
  const post = await fetchPostDetail(quietPost)
  await open({ postId: quietPost }).loadList({ refresh: true })
  const page = attachToPage(new CommentDetailController(), { postsId: quietPost, commentId: thread.id })

  await replyToComment('我', quietPost, thread.id!)
  await page.loadAndMarkCompleted()
  expect(commentsOf(post)).toBe(post.comments! + 1)

  const since = now()
  const reply = await replyToComment('还有我', quietPost, thread.id!)
  await fetchPostDetail(quietPost)
  await page.loadAndMarkCompleted()
  countReply(quietPost, thread, reply, since)
  await around.backend.idle()
  expect([commentsOf(post), threadOf(thread).replies]).toEqual([post.comments! + 2, 2])
})

test('skips no comment after a removed one', async () => {
  const quietPost = '10091'
  const own: PostComment[] = []
  for (const text of '一二三四五六七') own.push(await commentOnPost(quietPost, text))
  const comments = open({ postId: quietPost })
  await comments.loadList({ refresh: true })
  await removeComment(own[4].id!)
  dropComment(own[4])
  await nextTick()
  await comments.loadList()
  expect(comments.items!.map(({ content }) => content).join('')).toBe('一二三四六七')
})

test('drops a comment whose page reports that it was deleted', async () => {
  const quietPost = '10091'
  const gone = await commentOnPost(quietPost, '借过一下')
  const post = await fetchPostDetail(quietPost)
  const comments = open({ postId: quietPost })
  await comments.loadList({ refresh: true })
  expect(ids(comments)).toContain(gone.id)
  await removeComment(gone.id!)
  const page = attachToPage(new CommentDetailController(), { postsId: quietPost, commentId: gone.id })
  for (const _again of [1, 2]) await page.loadAndMarkCompleted()
  expect(page.refusal).toBe('评论已删除')
  expect([ids(comments)!.includes(gone.id), commentsOf(post)]).toEqual([false, post.comments! - 1])
})

test('loads the replies to a comment page by page', async () => {
  const comments = open()
  await comments.loadList({ refresh: true })
  const long = comments.items!.find((comment) => threadOf(comment).replies! > 5)!
  expect(threadOf(long).replyComments).toHaveLength(2)
  const replies = open({ threadId: long.id })
  await replies.loadList({ refresh: true })
  await replies.loadList()
  expect([replies.items?.length, replies.hasMore]).toEqual([threadOf(long).replies, false])
  expect(replies.items).not.toContain(PostComment.make({ id: long.id }))
})

test('removes a comment although the first response is lost, or another phone has removed it', async () => {
  const { id } = await commentOnPost(postId, '写错了')
  await around.backend.answer({ path: '/v1/feed/comment/remove', drop: 'answer' })
  await removeComment(id!)
  await removeComment(id!)
})

test.each(['comment', 'reply'])('sends a %s once if the response was lost', async (what) => {
  const { id: threadId } = await commentOnPost(postId, '周六爬山')
  // More than a hundred others come before it.
  for (let number = 0; number < 110; number++) await commentOnPost(postId, `第${number}条`)
  const text = '下次也叫上我'
  const send = () =>
    what === 'comment' ? sendComment(postId, text) : sendReply(postId, threadId!, threadId!, text)
  const count = async () => (await fetchPostDetail(postId)).comments
  const before = (await count())!
  await around.backend.answer({ path: '/v1/feed/comment/comment', drop: 'answer' })
  await around.backend.answer({ path: '/v1/feed/comment/reComment', drop: 'answer' })
  const first = await send()
  expect([first.content, await count()]).toEqual([text, before + 1])
  // The same words again, within the same minute.
  await around.backend.answer({ path: '/v1/feed/comment/comment', drop: true })
  await around.backend.answer({ path: '/v1/feed/comment/reComment', drop: true })
  await expect(send()).rejects.toThrow()
  expect((await send()).id).not.toBe(first.id)
  expect(await count()).toBe(before + 2)
})
