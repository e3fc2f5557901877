import { KeyValueStore } from '@/data/keyValueStore'
import { apiPost } from '@/net/apiClient'
import { ApiRefusal } from '@/net/apiErrors'

/** Token of an ended session, kept until the server has stopped its notifications to this phone. */
const reportKey = 'signOutToReport'

export function reportSignOut(uToken: string) {
  void KeyValueStore.setString(reportKey, uToken)
  return sendSignOutReport()
}

/** Without a response, the report stays stored for the next call. */
export async function sendSignOutReport() {
  const uToken = KeyValueStore.getString(reportKey)
  if (!uToken) return
  const data = { deviceToken: '' }
  const hasResponse = await apiPost('/v2/user/updateTokenByUser', { data, uToken, quiet: true }).then(
    () => true,
    (error) => error instanceof ApiRefusal,
  )
  if (hasResponse && KeyValueStore.getString(reportKey) === uToken) dropSignOutReport()
}

/** A new sign-in makes the report needless, because it registers the phone for another user. */
export const dropSignOutReport = () => void KeyValueStore.remove(reportKey)
