import { KeyValueStore } from '@/data/keyValueStore'
import { apiPost } from '@/net/apiClient'
import { ApiRefusal } from '@/net/apiErrors'

/** The token of a session that has ended, until the server knows that its notifications aren't for this phone any more. */
const reportKey = 'signOutToReport'

export function reportSignOut(uToken: string) {
  void KeyValueStore.setString(reportKey, uToken)
  return sendSignOutReport()
}

/** Makes the report that is still to be made. Without an answer it waits for the next network, or the next start. */
export async function sendSignOutReport() {
  const uToken = KeyValueStore.getString(reportKey)
  if (!uToken) return
  const data = { deviceToken: '' }
  const isAnswered = await apiPost('/v2/user/updateTokenByUser', { data, uToken, quiet: true }).then(
    () => true,
    (error) => error instanceof ApiRefusal,
  )
  if (isAnswered && KeyValueStore.getString(reportKey) === uToken) dropSignOutReport()
}

/** Whoever signs in has the phone registered anew. */
export const dropSignOutReport = () => void KeyValueStore.remove(reportKey)
