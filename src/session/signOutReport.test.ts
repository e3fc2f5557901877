import { expect, test } from 'vitest'
import { signInAs, useBackend } from '@/net/testBackend'
import { userSession } from './session'
import { sendSignOutReport } from './signOutReport'
import { UserInfo } from './userRecords'

const around = useBackend()
const path = '/v2/user/updateTokenByUser'
const reports = async () =>
  (await around.backend.requests(path)).map(({ headers, body }) => [headers.utoken, body.deviceToken])

test('a sign-out that the server hasn’t heard of is reported as soon as it answers, and once', async () => {
  await around.backend.answer({ path, drop: true, times: 2 })
  userSession.logoutSession()
  await expect.poll(reports).toHaveLength(1)
  await sendSignOutReport()
  signInAs('')
  await sendSignOutReport()
  await sendSignOutReport()
  expect(await reports()).toEqual(Array(3).fill(['token-13800000000-0', '']))
})

test('whoever signs in first has the phone, and nobody reports the former user’s sign-out', async () => {
  await around.backend.answer({ path, drop: true })
  userSession.logoutSession()
  await expect.poll(reports).toHaveLength(1)
  userSession.start(UserInfo.make({ userId: '13900000000', uToken: 'token-13900000000-0' }))
  await sendSignOutReport()
  expect(await reports()).toHaveLength(1)
})
