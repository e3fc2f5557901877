import { beforeEach, expect, test, vi } from 'vitest'
import { markMessagesRead, markPaymentTime, markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { cacheDatabase } from '@/net/cache/cacheDatabase'
import { clearCache, readCache } from '@/net/cache/responseCache'
import { signInAs, useBackend } from '@/net/testBackend'
import { fetchUserProfile } from '../profile/userProfiles'
import { MineController } from './MineController'

const around = useBackend()
const path = '/v2/user/profile'
const profile = {
  userId: '13800000000',
  nickName: '小满',
  idCard: '440301',
  password: 'x',
  salt: 'y',
  uToken: 'z',
}

let mine: MineController
beforeEach(() => {
  mine = new MineController()
})

test('what arrives after a sign-out is neither shown nor kept', async () => {
  await around.backend.answer({ path, delay: 100, body: { code: 200, data: { user: profile } } })
  const late = mine.loadAndMarkCompleted()
  await fetchUserProfile()
  const kept = await readCache(path)
  signInAs('')
  mine.onUserLogout()
  await late
  expect(mine.own).toEqual(new MineController().own)
  expect(await readCache(path)).toEqual(kept)
})

test('a cache that fails late, as in a second window, leaves what the server has sent', async () => {
  const isBusy = new Promise<never>((_, reject) => setTimeout(reject, 300, new Error('busy')))
  vi.spyOn(cacheDatabase, 'clear').mockResolvedValue()
  const rows = vi.spyOn(cacheDatabase, 'allRows').mockReturnValue(isBusy)
  clearCache()
  mine.onReady()
  await expect.poll(() => mine.own.profile?.userId).toBe('13800000000')
  await isBusy.catch(() => new Promise(setImmediate))
  expect([rows.mock.calls.length, mine.own.profile?.userId]).toEqual([1, '13800000000'])
  vi.restoreAllMocks()
})

test('the profile is kept for the next start without what nobody else may read', async () => {
  await around.backend.answer({ path, body: { code: 200, data: { user: profile } } })
  expect((await fetchUserProfile())?.nickName).toBe('小满')
  expect(await readCache(path)).toEqual({ userId: '13800000000', nickName: '小满' })
})

test.each([
  { change: 'the account', mark: markUserInfoChanged, unread: 0, reloads: true },
  { change: 'a payment', mark: markPaymentTime, unread: 0, reloads: true },
  { change: 'read messages', mark: markMessagesRead, unread: 3, reloads: true },
  { change: 'messages when none were unread', mark: markMessagesRead, unread: 0, reloads: false },
])('$change: the page reloads when it is seen again: $reloads', async ({ mark, unread, reloads }) => {
  await mine.loadAndMarkCompleted()
  mine.own.unreadMessageCount = unread
  mine.onPageVisibleAgain()
  mark()
  mine.onPageVisibleAgain()
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(await around.backend.requests(path)).toHaveLength(reloads ? 2 : 1)
})
