import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { notifyLogin } from '@/framework/controllers/liveControllers'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { useBackend } from '@/net/testBackend'
import { Post } from '../postRecords'
import { MediaListController } from './MediaListController'

const around = useBackend()
useTestPages('/mediaListPage')

const open = async (input: Record<string, unknown>) => {
  const { controller } = await openController(MediaListController, '/mediaListPage', { arguments: input })
  return controller
}
const bodies = async (path: string) =>
  (await around.backend.requests(`/v2/feed/status/${path}`)).map(({ body }) => body)

test('loads more videos before the last one is shown', async () => {
  const videos = await open({ id: '10091,c1' })
  await expect.poll(() => videos.posts.length).toBe(4)
  await videos.showAt(1)
  expect(videos.posts).toHaveLength(4)
  await videos.showAt(2)
  expect(videos.posts).toHaveLength(7)
  expect(await bodies('videoRecommend')).toEqual([
    { currentPage: 1, numPerPage: 3, query: { id: '10091' } },
    { currentPage: 1, numPerPage: 3, query: { id: videos.posts[3].id } },
  ])
  for (let index = 3; index < 40; index++) await videos.showAt(Math.min(index, videos.posts.length - 1))
  expect(new Set(videos.posts.map(({ id }) => id)).size).toBe(videos.posts.length)
})

test('requests recommendations for earlier videos if the last ones add none', async () => {
  const recommend = (...ids: string[]) =>
    around.backend.answer({
      path: '/v2/feed/status/videoRecommend',
      body: { code: 200, data: { list: ids.map((id) => ({ id })) } },
    })
  for (const ids of ['bcd', 'abc', 'abd', 'ce', 'd']) await recommend(...ids)
  const videos = await open({ id: 'a', detail: Post.make({ id: 'a' }) })
  await expect.poll(() => videos.posts.length).toBe(4)
  await videos.showAt(3)
  expect(videos.posts.map(({ id }) => id).join('')).toBe('abcde')
  await videos.showAt(4)
  const asked = (await bodies('videoRecommend')).map(({ query }) => (query as { id: string }).id)
  expect(asked.join('')).toBe('adcbe')
})

test('requests the next page of a user’s videos after a success and shows none twice', async () => {
  const path = '/v2/feed/status/others'
  await around.backend.answer({ path, status: 500 })
  await around.backend.answer({ path, body: { code: 200, data: { list: [{ id: '7' }, { id: '8' }] } } })
  const videos = await open({ id: '7', uid: 'n1', detail: Post.make({ id: '7' }) })
  await expect.poll(async () => (await bodies('others')).length).toBe(1)
  await expect
    .poll(async () => {
      await videos.showAt(0)
      return videos.posts.map(({ id }) => id)
    })
    .toEqual(['7', '8'])
  await around.backend.answer({ path, body: { code: 200, data: { list: [{ id: '7' }, { id: '9' }] } } })
  await videos.showAt(1)
  expect(videos.posts.map(({ id }) => id)).toEqual(['7', '8', '9'])
  const query = { uid: 'n1', mediasType: 1 }
  expect((await bodies('others')).map(({ currentPage }) => currentPage)).toEqual([1, 1, 2])
  expect((await bodies('others'))[0]).toEqual({ currentPage: 1, numPerPage: 5, query })
})

test('reloads the first video after a failure', async () => {
  await around.backend.answer({ path: '/v2/feed/status/detail', status: 500 })
  const videos = await open({ id: '10091' })
  expect(videos.loadingStatus).toBe(QVLoadingStatus.failed)
  await videos.loadAndMarkCompleted()
  expect([videos.loadingStatus, videos.posts[0].id]).toEqual([QVLoadingStatus.completed, '10091'])
})

test('loads more videos after a sign-in during the first request', async () => {
  await around.backend.answer({ path: '/v2/feed/status/videoRecommend', delay: 200 })
  const videos = await open({ id: '10091', detail: Post.make({ id: '10091' }) })
  notifyLogin()
  await expect.poll(() => videos.posts.length).toBeGreaterThan(1)
})
