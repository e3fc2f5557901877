/*
 * Lets the backend drop responses to follow an unsent sign-out report: it is repeated until
 * answered, and a new sign-in discards it.
 */
import { expect, test } from 'vitest'
import { signInAs, useBackend } from '@/net/testBackend'
import { userSession } from './session'
import { sendSignOutReport } from './signOutReport'
import { UserInfo } from './userRecords'

const around = useBackend()
const path = '/v2/user/updateTokenByUser'
const reports = async () =>
  (await around.backend.requests(path)).map(({ headers, body }) => [headers.utoken, body.deviceToken])

test('repeats the report of a sign-out until the server responds', async () => {
  // The drops hit the report from logoutSession and the first repeat. The third is answered, so
  // the fourth call finds nothing stored and the count stays at three.
  await around.backend.answer({ path, drop: true, times: 2 })
  userSession.logoutSession()
  await expect.poll(reports).toHaveLength(1)
  await sendSignOutReport()
  signInAs('')
  await sendSignOutReport()
  await sendSignOutReport()
  expect(await reports()).toEqual(Array(3).fill(['token-13800000000-0', '']))
})

test('drops the unsent report of a sign-out at the next sign-in', async () => {
  await around.backend.answer({ path, drop: true })
  userSession.logoutSession()
  await expect.poll(reports).toHaveLength(1)
  // start removes the stored report, so the next call sends nothing.
  userSession.start(UserInfo.make({ userId: '13900000000', uToken: 'token-13900000000-0' }))
  await sendSignOutReport()
  expect(await reports()).toHaveLength(1)
})
