/*
 * Checks that a table's key lasts no longer than the session: a sign-out clears it, and a sign-in
 * whose input names the table as its route sets the key from that input.
 */
import { expect, test } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { useBackend } from '@/net/testBackend'
import { userSession } from '../session'
import { LoginController } from './LoginController'

useBackend()
useTestPages('/login', '/table')

test('removes a table’s key at a sign-out, and restores it when a sign-in returns to the table', async () => {
  globalSettings.linkSecretKey = 'table1'
  userSession.logoutSession()
  expect(globalSettings.linkSecretKey).toBeNull()

  // The second number must bring the key of its own table, so a key left from the first round
  // would fail the check.
  for (const mobile of ['13800000000', '13900000000']) {
    const input = { route: '/table', arguments: { secretKey: `table of ${mobile}` } }
    const { controller: login } = await openController(LoginController, '/login', { arguments: input })
    Object.assign(login, { mobile, code: '123456', agreed: true })
    await login.loginByMobileCode()
    expect([pages.current!.path, globalSettings.linkSecretKey]).toEqual(['/table', `table of ${mobile}`])
  }
})
