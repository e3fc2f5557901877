/*
 * Tests the message lists against a test backend: what opening a list marks as read, and when a
 * removed message leaves the list. The overlays are mocked to accept, so a test replaces only the
 * answer it wants to differ.
 */
import { expect, test, vi } from 'vitest'
import { changedAt } from '@/framework/controllers/dataChanged'
import { notifyLogin } from '@/framework/controllers/liveControllers'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { showOptionSheet } from '@/framework/overlays/showOptionSheet'
import { fetchMessageCount } from '@/shared/fetchMessageCount'
import { useBackend } from '@/net/testBackend'
import { CommentMessagesController, InteractionTabListController } from './FeedMessageListController'

vi.mock('@/framework/overlays/showConfirmDialog', () => ({ showConfirmDialog: vi.fn(async () => true) }))
vi.mock('@/framework/overlays/showOptionSheet', () => ({ showOptionSheet: vi.fn(async () => ({})) }))

const around = useBackend()
useTestPages('/messages')

test('marks only the comment messages as read when their list opens', async () => {
  const before = changedAt.messagesRead
  const { controller: comments } = await openController(CommentMessagesController, '/messages')
  expect(comments.items!.map(({ type }) => type)).toEqual(['comment', 'comment'])
  expect(await fetchMessageCount(['comment'])).toBe(1)

  // Called by hand, since the comment has to be still unread for the count above.
  comments.onReady()
  // `onReady` doesn't wait for the request, so the test polls until the time of the last change
  // moves on.
  await expect.poll(() => changedAt.messagesRead).toBeGreaterThan(before)
  const [{ body }] = await around.backend.requests('/v1/feed/msg/read')
  expect(body).toEqual({ op: 2, ids: null, types: ['comment'] })
  expect(await fetchMessageCount(['comment'])).toBe(0)
  expect(await fetchMessageCount(['like_status', 'like_comment'])).toBe(1)

  // A login marks the messages as read once more, which makes the second request.
  notifyLogin()
  await expect.poll(async () => (await around.backend.requests('/v1/feed/msg/read')).length).toBe(2)
})

test('removes a message after the confirmation and the response', async () => {
  const { controller: messages } = await openController(InteractionTabListController, '/messages')
  messages.kinds = ['comment', 'follow']
  await messages.loadList({ refresh: true })
  const [first, second] = messages.items!
  // Holds for one call. After it the mock confirms again.
  vi.mocked(showConfirmDialog).mockResolvedValueOnce(false)
  await messages.remove(first)
  // Fails the next removal only. The one after it succeeds.
  await around.backend.answer({ path: '/v1/feed/msg/removeByIds', status: 500 })
  await expect(messages.remove(first)).rejects.toThrow()
  expect(messages.items![0]).toBe(first)

  await messages.remove(first)
  // One sheet for each attempt: declined, failed and successful.
  expect(showOptionSheet).toHaveBeenCalledTimes(3)
  expect(messages.items![0]).toBe(second)
})
