/*
 * Runs the own page's controller against a test backend to check what is kept between starts,
 * sign-outs and changes of user, and which marks make it reload. What a load stores is what a
 * newly made controller starts with, so several tests compare with a new MineController.
 */
import { beforeEach, expect, test } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { markMessagesRead, markPaymentTime, markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { userSession } from '@/session/session'
import { signInAs, useBackend } from '@/net/testBackend'
import { fetchUserProfile, readKnownProfile } from '../profile/userProfiles'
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

test('ignores a response that arrives after a sign-out', async () => {
  await around.backend.answer({
    path,
    delay: 100,
    body: { code: 200, data: { user: { ...profile, nickName: '迟到' } } },
  })
  const late = mine.loadAndMarkCompleted()
  await fetchUserProfile()
  // What is stored at this moment must survive: the late profile may reach neither the page nor
  // the store.
  const kept = KeyValueStore.getJson('ownProfile')
  signInAs('')
  mine.onUserLogout()
  await late
  expect(mine.own).toEqual(new MineController().own)
  expect(KeyValueStore.getJson('ownProfile')).toEqual(kept)
})

test('stores the profile for the next start without its secrets', async () => {
  await around.backend.answer({ path, body: { code: 200, data: { user: profile } } })
  expect((await fetchUserProfile())?.nickName).toBe('小满')
  // Of the six fields, idCard, password, salt and uToken are dropped.
  expect(KeyValueStore.getJson('ownProfile')).toEqual({ userId: '13800000000', nickName: '小满' })
  expect(readKnownProfile()?.nickName).toBe('小满')
  signInAs('13900000000')
  // The stored profile belongs to another user id, so it isn't shown to this one.
  expect(readKnownProfile()).toBeNull()
})

test('shows the wallet from the start if the same user had one', async () => {
  signInAs('13900000000')
  await mine.loadAndMarkCompleted()
  // Only the verified state is stored. The amount stays null until it has been loaded.
  expect(new MineController().own).toMatchObject({ realNameVerified: true, walletAmount: null })
  userSession.logoutSession()
  expect(new MineController().own.realNameVerified).toBe(false)
})

test.each([
  { change: 'the account', mark: markUserInfoChanged, unread: 0, reloads: true },
  { change: 'payments', mark: markPaymentTime, unread: 0, reloads: true },
  { change: 'read messages', mark: markMessagesRead, unread: 3, reloads: true },
  { change: 'read messages without unread ones', mark: markMessagesRead, unread: 0, reloads: false },
])(
  'reloads after a change of $change when the page is visible again: $reloads',
  async ({ mark, unread, reloads }) => {
    await mine.loadAndMarkCompleted()
    mine.own.unreadMessageCount = unread
    // Becoming visible without a mark must not reload, or the count below would be too high.
    mine.onPageVisibleAgain()
    mark()
    mine.onPageVisibleAgain()
    // The reload isn't awaited by onPageVisibleAgain, so its request needs time to arrive.
    await around.backend.idle()
    // The first load accounts for one request, a reload for the second.
    expect(await around.backend.requests(path)).toHaveLength(reloads ? 2 : 1)
  },
)
