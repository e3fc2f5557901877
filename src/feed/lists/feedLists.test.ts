import { afterEach, beforeEach, expect, test } from 'vitest'
import { watch } from 'vue'
import { QVScrollViewState as State } from '@/framework/enums'
import { tellOfLogout } from '@/framework/controllers/liveControllers'
import { standOnPage } from '@/framework/controllers/testPages'
import { clearCache } from '@/net/cache/responseCache'
import { signInAs, useBackend } from '@/net/testBackend'
import { forgetLikes, isLiked, likesOf, toggleLike } from '../likes'
import { Post } from '../postRecords'
import { FeedListController } from './FeedListController'
import { openFeedLists, refreshFollowFeed, reloadActiveFeedLists } from './feedLists'
import type { FeedKind } from './feedRequests'

const around = useBackend()
const recommended = '/v2/feed/status/recommend'

/** A list as its view makes it. */
const open = (kind: FeedKind, narrowing?: Record<string, unknown>) =>
  standOnPage(Object.assign(new FeedListController(), { kind, narrowing }))
const load = (list: FeedListController) => list.loadList({ refresh: true })
const firstId = (list: FeedListController) => list.items?.[0]?.id

beforeEach(() => {
  clearCache()
  forgetLikes()
})
afterEach(() => openFeedLists.forEach((list) => list.onClose()))

test.each<[FeedKind, string, object | undefined]>([
  ['recommended', recommended, undefined],
  ['search', recommended, { title: '猫', mediasType: '' }],
  ['videos', '/v2/feed/status/video', undefined],
  ['followed', '/v2/feed/status/follow', undefined],
  ['ofUser', '/v2/feed/status/others', { uid: 'n1' }],
  ['own', '/v2/feed/status/myPage', undefined],
  ['city', '/v2/feed/status/city', undefined],
])('the list %s comes from %s', async (kind, path, query) => {
  await load(open(kind, query as never))
  const [{ body }] = await around.backend.requests(path)
  expect(body).toEqual({ currentPage: 1, numPerPage: 10, query })
})

test('the last known recommendations show until the new ones have come, and count as no page', async () => {
  const before = open('recommended')
  await load(before)
  const list = open('recommended')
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
  await load(open('recommended'))
  await load(open('videos'))
  await around.backend.answer({ path: '*', status: 500, times: 2 })
  const [list, videos] = [open('recommended'), open('videos')]
  await Promise.all([load(list), load(videos)])
  expect([list.items?.length, list.pagingState.state]).toEqual([10, State.inactive])
  expect([videos.items, videos.pagingState.state]).toEqual([[], State.error])

  reloadActiveFeedLists()
  await expect.poll(() => [list, videos].map(({ pagingState }) => pagingState.page)).toEqual([2, 2])
})

test('what was searched for is no recommendation at the next start', async () => {
  await load(open('search', { title: '猫' }))
  const list = open('recommended')
  await around.backend.answer({ path: recommended, status: 500 })
  await load(list)
  expect(list.items).toEqual([])
})

test('a new post comes first, even before the list has', async () => {
  const list = open('own')
  list.insertNewPost(Post.make({ id: 'mine' }))
  await load(list)
  expect([list.items?.length, list.pagingState.state]).toEqual([1, State.noMoreFirst])
  list.insertNewPost(Post.make({ id: 'mine', title: '改过' }))
  expect(list.items?.map(({ title }) => title)).toEqual(['改过'])
})

test('the post of someone who is no longer followed leaves the followed ones only', async () => {
  const lists = [open('followed'), open('recommended')]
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
  const list = open('recommended')
  await load(list)
  signInAs('')
  tellOfLogout()
  expect(list.items).toBeNull()
  await expect.poll(() => list.items?.length).toBe(10)
  expect(around.logins).toBe(0)
})

test('a like shows in every list at once, and goes when the server refuses it', async () => {
  const lists = [open('recommended'), open('city')]
  await Promise.all(lists.map(load))
  const post = lists[1].items![0]
  const shown = () =>
    lists
      .map((list) => list.items!.find(({ id }) => id === post.id)!)
      .map((post) => [isLiked(post), likesOf(post)])
  const likes = post.likes!

  const liking = toggleLike(post)
  expect(shown()).toEqual([
    [true, likes + 1],
    [true, likes + 1],
  ])
  await liking
  await load(lists[0])
  expect(shown()).toEqual([
    [true, likes + 1],
    [true, likes + 1],
  ])

  await around.backend.answer({ path: '/v1/feed/status/like', status: 500 })
  await expect(toggleLike(post)).rejects.toThrow()
  expect(shown()).toEqual([
    [true, likes + 1],
    [true, likes + 1],
  ])
})
