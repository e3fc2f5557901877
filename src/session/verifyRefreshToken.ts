import { readRefreshToken } from '@/data/storedKeys'
import { truth } from '@/data/records'
import { pages } from '@/framework/navigation/pageStack'
import { apiGet } from '@/net/apiClient'
import { onLoginRequired } from './openLogin'
import { userSession } from './session'

/** Whether the refresh token still works. An answer that makes no sense doesn't tell, and ends no session. */
const checkRefreshToken = () =>
  apiGet('/v2/user/checkRefreshToken', { params: { token: readRefreshToken() }, read: truth.read })

/**
 * Forgets a session that the server no longer knows. Whoever has come straight to a page of their own, as by a link, is
 * asked to sign in there.
 */
export async function verifyRefreshToken() {
  if (!userSession.isLoggedIn) return
  const checked = readRefreshToken()
  const isValid = await checkRefreshToken()
  if (isValid || readRefreshToken() !== checked) return
  if (pages.routes.some(({ view }) => view.guarded)) void onLoginRequired()
  else userSession.logoutSession()
}
