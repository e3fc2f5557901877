import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { QVScrollViewState as State } from '@/framework/enums'
import { globalSettings } from '@/data/globalSettings'
import { signInAs, useBackend } from '@/net/testBackend'
import { PostsChannelController } from './PostsChannelController'

const around = useBackend()
const path = '/v1/feed/status/channel/recoomend'

test('the channel pages on by cursor until an answer has none, and keeps its first page', async () => {
  const channel = reactive(new PostsChannelController())
  await channel.loadList({ refresh: true })
  await channel.loadList()
  const list = Array.from({ length: 10 }, (_, index) => ({ id: `last${index}` }))
  await around.backend.answer({ path, body: { code: 200, data: { list } } })
  await channel.loadList()
  expect([channel.items?.length, channel.pagingState.state]).toEqual([30, State.noMore])
  const requests = await around.backend.requests(path)
  expect(requests.map(({ body }) => body.cursor)).toEqual(['0', '10', '20'])

  await around.backend.answer({ path, status: 500 })
  const next = reactive(new PostsChannelController())
  await next.loadList({ refresh: true })
  expect(next.items?.map(({ id }) => id)).toEqual(channel.items?.slice(0, 10).map(({ id }) => id))
})

test('above the posts stand banners and, for a user, the number of unread messages', async () => {
  expect(globalSettings.globalNotLoggedIn).toBe(false)
  const channel = reactive(new PostsChannelController())
  channel.onReady()
  await expect.poll(() => [channel.banners.length, channel.unreadCount]).toEqual([3, 3])
  const [{ query }] = await around.backend.requests('/v1/feed/msg/counts')
  expect(query).toEqual({ types: 'comment,follow,like_status,like_comment' })

  signInAs('')
  const guest = reactive(new PostsChannelController())
  guest.onReady()
  await expect.poll(() => guest.banners.length).toBe(3)
  expect(guest.unreadCount).toBe(0)
})
