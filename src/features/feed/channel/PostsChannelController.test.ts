import { expect, test } from 'vitest'
import { markPaidPagesStale } from '@/framework/controllers/dataChanged'
import { attachToPage } from '@/framework/controllers/testPages'
import { QVScrollViewState as State } from '@/framework/loadingStates'
import { signInAs, useBackend } from '@/net/testBackend'
import { PostsChannelController } from './PostsChannelController'

const around = useBackend()
const path = '/v1/feed/status/channel/recoomend'
const open = () => attachToPage(new PostsChannelController())
const cursors = async () => (await around.backend.requests(path)).map(({ body }) => body.cursor)

test('pages by cursor until a response has none, and starts with the cached posts', async () => {
  const channel = open()
  await channel.loadList({ refresh: true })
  await channel.loadList()
  const list = Array.from({ length: 10 }, (_, index) => ({ id: `last${index}` }))
  await around.backend.answer({ path, body: { code: 200, data: { list } } })
  await channel.loadList()
  expect([channel.items?.length, channel.pagingState.state]).toEqual([30, State.noMore])
  expect(new Set(await cursors()).size).toBe(3)

  await around.backend.answer({ path, status: 500 })
  const next = open()
  await next.loadList({ refresh: true })
  expect(next.items?.map(({ id }) => id)).toEqual(channel.items?.slice(0, 10).map(({ id }) => id))
})

test('loads banners and the unread count, and reloads the posts only on their own tab', async () => {
  const channel = open()
  channel.onReady()
  await expect.poll(() => [channel.banners.length, channel.unreadCount]).toEqual([3, 3])
  await expect.poll(() => channel.items?.length).toBe(10)

  channel.tabIndex = 0
  markPaidPagesStale()
  const counts = () => around.backend.requests('/v1/feed/msg/counts')
  await expect.poll(async () => (await counts()).length).toBe(2)
  expect(await cursors()).toEqual(['0'])

  signInAs('')
  const guest = open()
  guest.onReady()
  await expect.poll(() => guest.banners.length).toBe(3)
  expect(guest.unreadCount).toBe(0)

  signInAs('13800000000')
  await guest.loadAndMarkCompleted()
  await expect.poll(() => guest.unreadCount).toBe(3)
})
