import { showLoading } from '@/framework/overlays/loading'
import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { fetchActivityDrafts } from './activityDrafts'
import { ensureActivityOrganiser } from '../organiserGate'
import { openActivityDrafts, openActivityEditor } from '../routes'

/** Leads an organiser to the drafts, or straight to a new activity when there are none. */
export async function startActivityCreation() {
  if (!userSession.isLoggedIn) return openLogin()
  const endLoading = showLoading(null)
  try {
    if (!(await ensureActivityOrganiser())) return
    const drafts = await fetchActivityDrafts({})
    void (drafts.list.length ? openActivityDrafts() : openActivityEditor())
  } finally {
    endLoading()
  }
}
