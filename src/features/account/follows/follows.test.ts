/*
 * Exercises following and unfollowing against a test backend: which request each relation leads
 * to, how a failure or a sign-out undoes the change, and which users the follow list still shows
 * afterwards. toggleFollow records changed relations outside the controllers, so they are
 * forgotten before each test and can't leak into the next one.
 */
import { beforeEach, expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { FollowListController } from './FollowListController'
import { forgetFollows, relationTo, toggleFollow } from './followRelation'
import { fetchMyFollowPage } from './followRequests'

const around = useBackend()
const path = '/v2/user/follow'
beforeEach(forgetFollows)

// Relations swap in pairs, 0 with 1 and 2 with 3, so whether the other user follows back is kept.
// Null counts as 0.
test.each([
  { before: null, type: 1, after: 1 },
  { before: 0, type: 1, after: 1 },
  { before: 1, type: 0, after: 0 },
  { before: 2, type: 0, after: 3 },
  { before: 3, type: 1, after: 2 },
])('sends type $type at relation $before and changes it to $after', async ({ before, type, after }) => {
  const following = toggleFollow('n9', before)
  // Checked before the request is awaited, because the new relation has to show at once.
  expect(relationTo('n9', before)).toBe(after)
  await following
  expect((await around.backend.requests(path))[0].body).toEqual({ uid: 'n9', type, secretKey: '' })
  // Passes the old relation again, yet the recorded one counts: from 2 the first call leads to 3
  // and this one back to 2.
  await toggleFollow('n9', before)
  expect(relationTo('n9', before)).toBe(before ?? 0)
})

test('reverts a failed change to the last confirmed relation', async () => {
  await toggleFollow('n9', 0)
  // Two failures in a row must both end at the confirmed 1, not at the passed 0.
  for (const status of [500, 500]) {
    await around.backend.answer({ path, status })
    await expect(toggleFollow('n9', 0)).rejects.toThrow()
    expect(relationTo('n9', 0)).toBe(1)
  }
  expect(relationTo('n8', 3)).toBe(3)
})

test('ignores a late response after a sign-out', async () => {
  await around.backend.answer({ path, delay: 50, status: 500 })
  const late = toggleFollow('n9', 0)
  forgetFollows()
  // Resolves in spite of the status 500, since the change was forgotten before the answer came.
  await late
  expect(relationTo('n9', 0)).toBe(0)
})

test.each([
  { type: '0', stays: false },
  { type: '1', stays: true },
])('keeps an unfollowed user in the list of type $type: $stays', async ({ type, stays }) => {
  const users = attachToPage(new FollowListController(), { type })
  await users.loadList({ refresh: true })
  const mutual = users.items!.find(({ relation }) => relation === 2)!
  const userId = users.userIdOf(mutual)

  await toggleFollow(userId, mutual.relation)
  users.onPageVisibleAgain()
  // Type 0 lists the users one follows, so the unfollowed one leaves it. Type 1 lists followers,
  // and this one still follows.
  expect(users.items!.includes(mutual)).toBe(stays)
  const followed = await fetchMyFollowPage({ currentPage: 1, numPerPage: 99 })
  expect(followed.list.some(({ fUid }) => fUid === userId)).toBe(false)
})

test('keeps a followed user whose relation the server omits', async () => {
  const data = { list: [{ id: '1', fUid: 'n1', relation: null }] }
  await around.backend.answer({ path: '/v2/feed/friend/myFollowPage', body: { code: 200, data } })
  const users = attachToPage(new FollowListController(), { type: '0' })
  await users.loadList({ refresh: true })
  users.onPageVisibleAgain()
  expect(users.items).toHaveLength(1)
})
