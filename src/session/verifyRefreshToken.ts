import { readRefreshToken } from '@/data/storedKeys'
import { truth } from '@/data/records'
import { pages } from '@/framework/navigation/pageStack'
import { apiGet } from '@/net/apiClient'
import { onLoginRequired } from './openLogin'
import { userSession } from './session'

/** Throws for an invalid response, which must not end the session. */
const checkRefreshToken = () =>
  apiGet('/v2/user/checkRefreshToken', { params: { token: readRefreshToken() }, read: truth.read })

/** If an open page requires a sign-in, the user can sign in again there. */
export async function verifyRefreshToken() {
  if (!userSession.isLoggedIn) return
  const checked = readRefreshToken()
  const isValid = await checkRefreshToken()
  if (isValid || readRefreshToken() !== checked) return
  if (pages.routes.some(({ view }) => view.guarded)) void onLoginRequired()
  else userSession.logoutSession()
}
