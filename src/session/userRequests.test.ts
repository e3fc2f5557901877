/*
 * Checks how requests keep currentUser up to date: a change shows at once, a load replaces the
 * whole user, and a response for a former user is ignored.
 */
import { expect, test } from 'vitest'
import { signInAs, useBackend } from '@/net/testBackend'
import { userSession } from './session'
import { UserInfo } from './userRecords'
import { fetchUserInfo, updateUserInfo } from './userRequests'

const around = useBackend()

test('sends only the changed fields, and shows them before the next load', async () => {
  await updateUserInfo({ gender: '1' })
  expect(userSession.currentUser.gender).toBe('1')
  const [{ body }] = await around.backend.requests('/v2/user/updateUserInfo')
  // The body names the unchanged fields too, with null, so these are filtered out first.
  expect(Object.entries(body).filter(([, value]) => value !== null)).toEqual([['gender', '1']])
  expect(Object.keys(body)).toEqual(Object.keys(UserInfo.toJson(UserInfo.make())))

  await fetchUserInfo()
  expect(userSession.currentUser).toMatchObject({ genderName: '男', phone: '13800000000' })
})

test('ignores a response that arrives after a sign-out', async () => {
  userSession.currentUser = UserInfo.make()
  await around.backend.answer({
    path: '/v2/user/userInfo',
    delay: 100,
    body: { code: 200, data: { nickName: '小满' } },
  })
  // Not awaited yet, so the user id is noted before signInAs changes it, and the delay of 100 ms
  // brings the response afterwards.
  const late = fetchUserInfo()
  signInAs('')
  await late
  expect(userSession.currentUser.nickName).toBeNull()
})
