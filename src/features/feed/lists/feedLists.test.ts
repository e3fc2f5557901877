/*
 * Tests the feed lists together with the modules they share state with: published and removed
 * posts, counts, likes, follows and the stored first posts. Lists are opened on a test page and
 * loaded from the test backend, whose answers a test can replace for a path and a number of
 * requests. Several tests open two lists at once, because a change made in one place has to reach
 * the others. Where a change arrives through a Vue watcher, the test waits for `nextTick` before
 * it looks at the rows.
 */
import { beforeEach, expect, test } from 'vitest'
import { nextTick } from 'vue'
import { QVScrollViewState as State } from '@/framework/loadingStates'
import { notifyLogout } from '@/framework/controllers/liveControllers'
import { attachToPage } from '@/framework/controllers/testPages'
import { forgetUserValues } from '@/data/storedKeys'
import { signInAs, useBackend } from '@/net/testBackend'
import { toggleFollow } from '@/features/account/follows/followRelation'
import { KeyValueStore } from '@/data/keyValueStore'
import { callSignOutListeners } from '@/session/sessionListeners'
import { markOnline } from '@/framework/controllers/dataChanged'
import { addComments, commentsOf } from '../postCounts'
import { showPublishedPost, dropRemovedPost } from '../postChanges'
import { fetchPostDetail } from '../detail/postRequests'
import { isLiked, likesOf, toggleLike } from '../likes'
import { Post } from '../postRecords'
import { FeedListController } from './FeedListController'
import type { FeedKind } from './feedKinds'
import { RecommendationsController } from './RecommendationsController'

const around = useBackend()
const recommended = '/v2/feed/status/recommend'

/**
 * The kind and the query are assigned before the list is attached to the page, since `onInit` and
 * the first load already use them.
 */
function open(kind: FeedKind, requestQuery?: Record<string, unknown>) {
  const Controller = kind === 'recommended' ? RecommendationsController : FeedListController
  return attachToPage(Object.assign(new Controller(), { kind, requestQuery }))
}
const load = (list: FeedListController) => list.loadAndMarkCompleted()
const firstId = (list: FeedListController) => list.items?.[0]?.id

const ids = (list: FeedListController) => list.items?.map(({ id }) => id)

/** Like a sign-out, but open lists don't reload. */
const forgetUser = () => {
  // Clears the stored values and then runs the listeners, among them the one in `likes.ts` that
  // forgets the user's likes.
  forgetUserValues()
  callSignOutListeners()
}
// The stores for likes live as long as their module, so without this a like from one test would
// still count in the next.
beforeEach(forgetUser)

// The recommendations and the search share a path and differ in the query, which is undefined for
// lists that need none.
test.each<[FeedKind, string, object | undefined]>([
  ['recommended', recommended, undefined],
  ['search', recommended, { title: '猫', mediasType: '' }],
  ['videos', '/v2/feed/status/video', undefined],
  ['followed', '/v2/feed/status/follow', undefined],
  ['ofUser', '/v2/feed/status/others', { uid: 'n1' }],
  ['own', '/v2/feed/status/myPage', undefined],
  ['city', '/v2/feed/status/city', undefined],
])('loads the list %s from %s', async (kind, path, query) => {
  await load(open(kind, query as never))
  const [{ body }] = await around.backend.requests(path)
  expect(body).toEqual({ currentPage: 1, numPerPage: 10, query })
})

test('starts with the stored recommendations and replaces them with the new ones', async () => {
  const before = open('recommended')
  expect(before.items).toBeNull()
  await load(before)
  const list = open('recommended')
  // Four stored rows appear before anything is loaded, as many as `firstRowCount` allows.
  expect(ids(list)).toEqual(ids(before)!.slice(0, 4))
  const data = { list: [{ id: 'new' }] }
  await around.backend.answer({ path: recommended, body: { code: 200, data } })
  await load(list)
  expect(ids(list)).toEqual(['new'])
  // One row is less than a page, so the list ends there and stays on page 1.
  expect(list.pagingState).toMatchObject({ page: 1, state: State.noMoreFirst })
})

test('keeps stored posts at the top of a touched list until the user refreshes it', async () => {
  const before = open('recommended')
  await load(before)
  const list = open('recommended')
  const [first, second, ...others] = ids(before)!
  list.isTouched = true
  // Ten rows: a new one, the second stored post with another title, and the remaining eight. The
  // first stored post is missing from the response.
  const rows = [{ id: 'new' }, { id: second, title: '改过' }, ...others.map((id) => ({ id }))]
  const answer = { path: recommended, body: { code: 200, data: { list: rows } } }
  // One answer is for the silent load, the other for the user's refresh.
  await around.backend.answer({ ...answer, times: 2 })
  await load(list)
  // The stored order stays and the new post goes below it. The first post survives although the
  // response lacks it, and the second shows the title from the response.
  expect(ids(list)).toEqual([first, second, ...others, 'new'])
  // A full page of ten has arrived, so the next one to load is page 2.
  expect([list.items![1].title, list.pagingState.page]).toEqual(['改过', 2])
  await list.loadList({ refresh: true })
  // The refresh empties `lastKnown`, so nothing is put in front of the response any more.
  expect(firstId(list)).toBe('new')
})

test('ignores stored recommendations of another user or app version', async () => {
  await load(open('recommended'))
  forgetUser()
  expect(open('recommended').items).toBeNull()
  // Three values that can't be read as stored posts: a title that is a number, a list that is a
  // text, and a text in place of the whole object. In each case the list has to start without rows
  // instead of failing.
  for (const kept of [{ list: [{ id: 1, title: 2 }] }, { list: 'none' }, 'none']) {
    await KeyValueStore.setJson('firstPosts', kept)
    expect(open('recommended').items).toBeNull()
  }
})

test('keeps the stored recommendations offline, while other lists show an error', async () => {
  await load(open('recommended'))
  // The videos have been loaded before as well, which shows that their rows aren't stored for the
  // next start.
  await load(open('videos'))
  await around.backend.answer({ path: '*', status: 500, times: 2 })
  const [list, videos] = [open('recommended'), open('videos')]
  await Promise.all([load(list), load(videos)])
  // The failed refresh leaves the ten stored rows in place and shows no error. The videos have
  // nothing to fall back on.
  expect([list.items?.length, list.pagingState.state]).toEqual([10, State.inactive])
  expect([videos.items, videos.pagingState.state]).toEqual([[], State.error])

  // Both lists have to recover once the phone is online, though `onPageVisibleAgain` is called for
  // the recommendations alone.
  markOnline()
  list.onPageVisibleAgain()
  await expect.poll(() => [list, videos].map(({ pagingState }) => pagingState.page)).toEqual([2, 2])
})

test('doesn’t store search results as recommendations', async () => {
  await load(open('search', { title: '猫' }))
  const list = open('recommended')
  // With the request failing, any row in the list could only come from the store. The search used
  // the same path, so the path alone must not decide what is stored.
  await around.backend.answer({ path: recommended, status: 500 })
  await load(list)
  expect(list.items).toEqual([])
})

test('puts a new post first in the followed and own lists, also after a refresh', async () => {
  const post = Post.make({ id: 'mine' })
  // `seen` has its rows before the post is published and gets it through the watcher. `unseen`
  // loads afterwards and gets it in `afterLoad`.
  const seen = open('followed')
  await load(seen)
  showPublishedPost(post)
  const [unseen, others] = [open('own'), open('recommended')]
  await Promise.all([unseen, others].map(load))
  expect([seen, unseen].map(firstId)).toEqual(['mine', 'mine'])
  expect(others.items).not.toContain(post)

  await load(seen)
  await seen.loadList()
  const ids = seen.items!.map(({ id }) => id)
  // The refresh gives ten rows and the new post in front, and the next page adds ten more: 21,
  // with the new post in there once.
  expect([ids[0], ids.filter((id) => id === 'mine').length, ids.length]).toEqual(['mine', 1, 21])

  // The post has the id of the fourth recommendation. It goes to the top of the followed list but
  // is replaced in place among the recommendations.
  showPublishedPost(Post.make({ id: others.items![3].id, title: '改过' }))
  await nextTick()
  expect([seen.items![0].title, others.items![3].title]).toEqual(['改过', '改过'])

  const { id, title } = seen.items![4]
  // The published version has an older title than the server's. The list opened next has to put
  // the post first and still show the title from its response.
  showPublishedPost(Post.make({ id, title: '刚发布时' }))
  const later = open('followed')
  await load(later)
  expect(later.items![0]).toMatchObject({ id, title })
  expect(new Set(later.items!.map(({ id }) => id)).size).toBe(later.items!.length)
})

test('drops a removed post from every list, also from a later response', async () => {
  const lists = [open('own'), open('recommended')]
  const data = { list: [{ id: 'gone' }] }
  await around.backend.answer({ path: '*', body: { code: 200, data }, times: 2 })
  await load(lists[0])
  // Called between the two loads: the first list has to drop a row it already shows, the second
  // one a row that arrives afterwards.
  dropRemovedPost('gone')
  await load(lists[1])
  await nextTick()
  expect(lists.map(({ items, pagingState }) => [items, pagingState.state])).toEqual([
    [[], State.noResult],
    [[], State.noResult],
  ])
})

// Both requests can reveal that a post is gone. The name of the case serves as the post's id,
// which the backend doesn't know.
test.each<[string, (post: Post) => Promise<unknown>]>([
  ['its page', ({ id }) => fetchPostDetail(id!)],
  ['a like', toggleLike],
])('drops a post from the lists when %s reports that it was deleted', async (what, ask) => {
  const list = open('ofUser')
  await around.backend.answer({ path: '*', body: { code: 200, data: { list: [{ id: what }] } } })
  await load(list)
  const [post] = list.items!
  // An ordinary failure says nothing about the post, so it has to stay in the list. The second
  // attempt gets the backend's own answer, and that one removes it.
  await around.backend.answer({ path: '*', status: 500 })
  await expect(ask(post)).rejects.toThrow()
  await nextTick()
  expect(ids(list)).toEqual([what])
  await expect(ask(post)).rejects.toThrow('动态不存在')
  await nextTick()
  expect(ids(list)).toEqual([])
})

test('drops the posts of an unfollowed user from the followed list until the next follow', async () => {
  const lists = [open('followed'), open('recommended')]
  const data = { list: [{ id: '1', author: { userId: 'n1' } }] }
  await around.backend.answer({ path: '*', body: { code: 200, data }, times: 2 })
  await Promise.all(lists.map(load))
  const lengths = () => lists.map(({ items }) => items?.length)
  // A rejected unfollow must leave both lists unchanged.
  await around.backend.answer({ path: '/v2/user/follow', status: 500 })
  await expect(toggleFollow('n1', 1)).rejects.toThrow()
  expect(lengths()).toEqual([1, 1])
  await toggleFollow('n1', 1)
  // The post disappears from the followed list but stays among the recommendations, which don't
  // depend on follows.
  expect(lengths()).toEqual([0, 1])

  await around.backend.answer({ path: '/v2/feed/status/follow', body: { code: 200, data } })
  // The same call follows the user again. The followed list watches `newFollows` and reloads once
  // its page is visible.
  await toggleFollow('n1', 1)
  lists.forEach((list) => list.onPageVisibleAgain())
  await expect.poll(lengths).toEqual([1, 1])
})

test('updates the comment count in every list until the server sends a newer one', async () => {
  const lists = [open('recommended'), open('city')]
  await Promise.all(lists.map(load))
  // Taken from the second list and looked up in both, so the post has to be present in each.
  const id = lists[1].items![0].id
  const counts = () => lists.map((list) => commentsOf(list.items!.find((post) => post.id === id)!))
  const [before] = counts()
  addComments(id, 1)
  expect(counts()).toEqual([before + 1, before + 1])
  // The response for one list has the server's count, which replaces the local addition in the
  // other list too.
  await load(lists[0])
  expect(counts()).toEqual([before, before])
})

test('shows the likes from the detail page on the card', async () => {
  const list = open('recommended')
  await load(list)
  const [post] = list.items!
  // The number differs from the one in the list, so the card can only get it from the counts
  // shared with the detail page.
  const data = { id: post.id, likes: post.likes! + 7, isLike: 0 }
  await around.backend.answer({ path: '/v2/feed/status/detail', body: { code: 200, data } })
  await fetchPostDetail(post.id!)
  expect(likesOf(post)).toBe(data.likes)
  await toggleLike(post)
  // The like is added to the number from the detail page and not to the older one in the post.
  expect(likesOf(post)).toBe(data.likes + 1)
})

test('reloads public lists after a sign-out', async () => {
  const list = open('recommended')
  await load(list)
  signInAs('')
  notifyLogout()
  // The rows go at once, since they may depend on the user who has left. The reload follows by
  // itself.
  expect(list.items).toBeNull()
  await expect.poll(() => list.items?.length).toBe(10)
  // Public lists have to load without asking for a login.
  expect(around.logins).toBe(0)
})

test('shows a like in every list at once and reverts a rejected change', async () => {
  const lists = [open('recommended'), open('city')]
  await Promise.all(lists.map(load))
  const post = lists[1].items![0]
  const shown = () =>
    lists
      .map((list) => list.items!.find(({ id }) => id === post.id)!)
      .map((post) => [isLiked(post), likesOf(post)])
  const likes = post.likes!

  // Not awaited yet, so the next check sees the state before the server has answered.
  const liking = toggleLike(post)
  expect(shown()).toEqual([
    [true, likes + 1],
    [true, likes + 1],
  ])
  await liking
  // A response that already includes the like must not count it twice: with n likes before,
  // `likesOf` gives (n + 1) + 1 - 1.
  await load(lists[0])
  expect(shown()).toEqual([
    [true, likes + 1],
    [true, likes + 1],
  ])

  await around.backend.answer({ path: '/v1/feed/status/like', status: 500 })
  // This call withdraws the like. As the server rejects it, the like and its number return to what
  // they were before the call.
  await expect(toggleLike(post)).rejects.toThrow()
  expect(shown()).toEqual([
    [true, likes + 1],
    [true, likes + 1],
  ])
})
