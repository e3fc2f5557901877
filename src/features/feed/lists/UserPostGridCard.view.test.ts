/*
 * Renders the card of a post in a real browser, because the tests measure positions and heights as
 * well as texts. `showCard` mounts one card at a fixed width and returns it with its reactive
 * post. The last test follows a click to the page it opens and to the raised view count.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, reactive } from 'vue'
import { pages } from '@/framework/navigation/pageStack'
import { show } from '@/framework/views/testViews'
import { noteCounts, viewsOf } from '../postCounts'
import type { FeedKind } from './feedKinds'
import { Post } from '../postRecords'
import UserPostGridCard from './UserPostGridCard.vue'

function showCard(fields: Parameters<typeof Post.fromJson>[0], kind: FeedKind = 'recommended') {
  const post = reactive(Post.fromJson(fields))
  // The width is that of `cardWidth` in `cardLayout.ts`, so the measured heights can be compared
  // with calculated ones.
  const place = show(() => h(UserPostGridCard, { post, kind, style: 'width: 177px' }))
  return { post, card: place.querySelector('article')! }
}

// The expected text is everything on the card in document order, without white space. The first
// row has the place, the title and 0 likes. In the third, an empty place name gives way to the
// views, so `03` is 0 views followed by 3 likes.
test.each<[object, FeedKind, string]>([
  [{ title: '樱花', content: '开了', zone: { name: '河边' } }, 'followed', '河边樱花0'],
  [{ content: '开了', zone: { name: '河边' }, viewsStr: '1.2万' }, 'own', '1.2万开了0'],
  [{ zone: { name: '' }, likes: 3 }, 'recommended', '03'],
  [
    { isRecommend: 1, tids: '12', cids: '7', author: { nickName: '小满' } },
    'recommended',
    '热门打卡活动课程0小满0',
  ],
])('shows %o in the list %s as “%s”', (fields, kind, text) => {
  // White space between the elements depends on the template and not on the post, so it is
  // removed.
  expect(showCard(fields, kind).card.textContent!.replace(/\s/g, '')).toBe(text)
})

test('doesn’t overlap the popular mark and the tags of a card', () => {
  showCard({ isRecommend: 1, tids: '12', cids: '7' })
  const placeOf = (text: string) => page.getByText(text).element().getBoundingClientRect()
  // The tags begin below the popular mark, and the second tag begins to the right of the first.
  expect(placeOf('活动').top).toBeGreaterThan(placeOf('热门打卡').bottom)
  expect(placeOf('课程').left).toBeGreaterThan(placeOf('活动').right)
})

test('reserves the height of the cover before it has loaded, within limits', () => {
  const heightOf = (cover: string) => showCard({ cover }).card.firstElementChild!.clientHeight
  // The size comes from `w` and `h` in the address. A square cover is as high as the card is wide,
  // 177. At 300 by 3000 the height would be 1770 and is limited to 240; at 300 by 30 it would be
  // 17.7 and is raised to 130.
  expect(heightOf('http://127.0.0.1:1/a.png?w=300&h=300')).toBe(177)
  expect(heightOf('http://127.0.0.1:1/a.png?w=300&h=3000')).toBe(240)
  expect(heightOf('http://127.0.0.1:1/a.png?w=300&h=30')).toBe(130)
})

// A post of type 1 opens the media list, other posts the detail page. The author's id is passed on
// from the list of one user, while from the recommendations `uid` is null.
test.each<[object, FeedKind, string, object]>([
  [{ id: '5' }, 'recommended', '/postsDetail', {}],
  [{ id: '5', mediasType: 1, author: { userId: 'n1' } }, 'recommended', '/mediaListPage', { uid: null }],
  [{ id: '5', mediasType: 1, author: { userId: 'n1' } }, 'ofUser', '/mediaListPage', { uid: 'n1' }],
])('opens %o from the list %s at %s and counts the view', async (fields, kind, path, input) => {
  pages.install([{ path: '/', page: async () => ({ default: {} }) }], () => null)
  // The views are kept outside the post, so they get a known start of 41 here.
  noteCounts([Post.make({ id: '5', views: 41, viewsStr: '41' })])
  const { post } = showCard({ ...fields, title: '樱花', views: 41, viewsStr: '41' }, kind)
  await page.getByRole('button', { name: '樱花' }).click()
  // `detail` is the post of the card itself, which lets the next page begin with what is already
  // known.
  expect([pages.current?.path, pages.current?.input]).toEqual([path, { id: '5', detail: post, ...input }])
  // Polled, because the count may rise a moment after the click has been handled.
  await expect.poll(() => viewsOf(post)).toBe('42')
})
