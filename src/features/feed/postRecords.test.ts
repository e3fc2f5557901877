/*
 * Tests how JSON turns into posts, comments and pages of them, and how banners are cached. The
 * reading tests pass JSON in directly, while the banner test goes through the test backend.
 */
import { expect, test } from 'vitest'
import { cursorPage } from '@/data/paging'
import { useBackend } from '@/net/testBackend'
import { BannerListType, fetchBannerList } from '@/shared/banners'
import { Post, PostComment } from './postRecords'

const around = useBackend()

test('reads a post strictly, and its author and linked items leniently', () => {
  // The number 7 becomes the id '7', and the text '2' becomes the relation 2. The missing lists
  // are read as empty ones.
  const post = Post.fromJson({
    id: 7,
    ipLocation: 44,
    author: { relation: '2' },
    courseVOS: [{ imgUrl: 'a' }],
  })
  expect(post).toMatchObject({
    id: '7',
    ipLocation: '44',
    mediasVOs: [],
    topicVOS: [],
    author: { relation: 2 },
  })
  // A field that reads as null doesn't cost the post its linked course.
  expect(post.courseVOS[0].imgUrl).toBeNull()
  expect(Post.fromJson({}).author).toBeNull()
  // `likes` is a strict number, so the text '3' throws, and the message names the field.
  expect(() => Post.fromJson({ likes: '3' })).toThrow(/likes/)
})

test('reads and writes replies at any depth', () => {
  const json = { id: '1', replyComments: [{ id: '2', replyComments: [{ id: '3', content: '好' }] }] }
  const comment = PostComment.fromJson(json)
  expect(comment.replyComments[0].replyComments[0].content).toBe('好')
  expect(PostComment.toJson(comment)).toMatchObject(json)
})

test('ends at a page without a cursor and skips unreadable comments', () => {
  const read = cursorPage(PostComment)
  expect(read(null)).toEqual({ received: 0, list: [], nextCursor: null })
  // `received` counts the unreadable comment too: two arrive, and only the one with id '2' is
  // kept.
  const { received, list, nextCursor } = read({ list: [{ likes: '3' }, { id: '2' }], nextCursor: '7' })
  expect([received, list.map(({ id }) => id), nextCursor]).toEqual([2, ['2'], '7'])
  // If none of the items can be read, the page throws rather than pass for an empty one.
  expect(() => read({ list: [{ likes: '3' }] })).toThrow()
})

test('caches banners by category', async () => {
  // With 'only' the answer comes from the cache, which is empty until the call with 'keep' fills
  // it for this category.
  expect(await fetchBannerList(BannerListType.posts, 'only')).toEqual([])
  const banners = await fetchBannerList(BannerListType.posts, 'keep')
  expect(await fetchBannerList(BannerListType.posts, 'only')).toEqual(banners)
  expect(await fetchBannerList(BannerListType.mall, 'only')).toEqual([])
  const [request] = await around.backend.requests('/v1/banner/list')
  expect(request.body).toEqual({ category: 4 })
})
