import { afterEach, beforeEach, expect, test } from 'vitest'
import { reactive, watch } from 'vue'
import { QVScrollViewState as State } from '@/framework/enums'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { clearCache } from '@/net/cache/responseCache'
import { signInAs, useBackend } from '@/net/testBackend'
import { toggleLike } from '../likes'
import { Post } from '../postRecords'
import { FeedListController } from './FeedListController'
import { feedListTags, refreshFollowFeed, reloadActiveFeedLists } from './feedLists'

const around = useBackend()
const recommended = '/v2/feed/status/recommend'

let lastPage = 0

/** A list as its view makes it. */
function open(title: string, query?: Record<string, unknown>) {
  const page = { id: ++lastPage } as PageRoute
  const list = reactive(Object.assign(new FeedListController(), { title, query, page })) as FeedListController
  list.onInit()
  return list
}
const load = (list: FeedListController) => list.loadList({ refresh: true })
const firstId = (list: FeedListController) => list.items?.[0]?.id

beforeEach(clearCache)
afterEach(() => feedListTags.forEach((list) => list.onClose()))

test.each([
  ['推荐', recommended, undefined],
  ['搜索', recommended, { title: '猫', mediasType: '' }],
  ['视频', '/v2/feed/status/video', undefined],
  ['关注', '/v2/feed/status/follow', undefined],
  ['他人主页', '/v2/feed/status/others', { uid: 'n1' }],
  ['我的', '/v2/feed/status/myPage', undefined],
  ['深圳市', '/v2/feed/status/city', undefined],
])('the list %s comes from %s', async (title, path, query) => {
  await load(open(title, query))
  const [{ body }] = await around.backend.requests(path)
  expect(body).toEqual({ currentPage: 1, numPerPage: 10, query })
})

test('the last known recommendations show until the new ones have come, and count as no page', async () => {
  const before = open('推荐')
  await load(before)
  const list = open('推荐')
  const shown: unknown[] = []
  watch(
    () => list.items,
    () => shown.push(firstId(list)),
    { flush: 'sync' },
  )
  const data = { list: [{ id: 'new' }] }
  await around.backend.answer({ path: recommended, delay: 100, body: { code: 200, data } })
  await load(list)
  expect(shown).toEqual([firstId(before), 'new'])
  expect(list.pagingState).toMatchObject({ page: 1, state: State.noMoreFirst })
})

test('without a network the last known recommendations stay; other lists say that they failed', async () => {
  await load(open('推荐'))
  await load(open('视频'))
  await around.backend.answer({ path: '*', status: 500, times: 2 })
  const [list, videos] = [open('推荐'), open('视频')]
  await Promise.all([load(list), load(videos)])
  expect([list.items?.length, list.pagingState.state]).toEqual([10, State.inactive])
  expect([videos.items, videos.pagingState.state]).toEqual([[], State.error])

  reloadActiveFeedLists()
  await expect.poll(() => [list, videos].map(({ pagingState }) => pagingState.page)).toEqual([2, 2])
})

test('what was searched for is no recommendation at the next start', async () => {
  await load(open('搜索', { title: '猫' }))
  const list = open('推荐')
  await around.backend.answer({ path: recommended, status: 500 })
  await load(list)
  expect(list.items).toEqual([])
})

test('a new post comes first, even before the list has', async () => {
  const list = open('我的')
  list.insertNewPost(Post.make({ id: 'mine' }))
  await load(list)
  expect([list.items?.length, list.pagingState.state]).toEqual([1, State.noMoreFirst])
  list.insertNewPost(Post.make({ id: 'mine', title: '改过' }))
  expect(list.items?.map(({ title }) => title)).toEqual(['改过'])
})

test('the post of someone who is no longer followed leaves the followed ones only', async () => {
  const lists = [open('关注'), open('推荐')]
  const data = { list: [{ id: '1' }] }
  await around.backend.answer({ path: '*', body: { code: 200, data }, times: 2 })
  await Promise.all(lists.map(load))
  refreshFollowFeed('1')
  expect(lists.map(({ items, pagingState }) => [items?.length, pagingState.state])).toEqual([
    [0, State.noResult],
    [1, State.noMoreFirst],
  ])
})

test('after a sign-out the lists for everybody come anew', async () => {
  const lists = [open('推荐'), open('关注')]
  await Promise.all(lists.map(load))
  signInAs('')
  lists.forEach((list) => list.onUserLogout())
  expect(lists.map(({ items }) => items)).toEqual([null, null])
  await expect.poll(() => lists[0].items?.length).toBe(10)
  expect(lists[1].items).toBeNull()
  expect(around.logins).toBe(0)
})

test('a like shows in every list at once, and goes when the server refuses it', async () => {
  const lists = [open('推荐'), open('深圳市')]
  await Promise.all(lists.map(load))
  const shown = () =>
    lists.map((list) => list.items!.find(({ id }) => id === post.id)).map((post) => post?.isLike)
  const post = lists[1].items![0]
  const likes = post.likes!

  const liking = toggleLike(post)
  expect([shown(), post.likes]).toEqual([[1, 1], likes + 1])
  await liking
  expect(shown()).toEqual([1, 1])

  await around.backend.answer({ path: '/v1/feed/status/like', status: 500 })
  await toggleLike(post)
  expect([shown(), post.likes]).toEqual([[1, 1], likes + 1])
})

test('every tap on the heart counts; the requests follow each other, and a refused one is left out', async () => {
  const list = open('推荐')
  await load(list)
  const post = list.items![0]
  const likes = post.likes!
  await around.backend.answer({ path: '/v1/feed/status/like', delay: 50 })
  await around.backend.answer({ path: '/v1/feed/status/like', status: 500 })
  const taps = [toggleLike(post), toggleLike(post), toggleLike(post)]
  expect([post.isLike, post.likes]).toEqual([1, likes + 1])
  await Promise.all(taps)
  const requests = await around.backend.requests('/v1/feed/status/like')
  expect(requests.map(({ body }) => body)).toEqual([1, 0, 1].map((type) => ({ sid: post.id, type })))
  expect([post.isLike, post.likes]).toEqual([1, likes + 1])
})
