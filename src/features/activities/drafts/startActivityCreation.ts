import { showLoading } from '@/framework/overlays/loading'
import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { fetchActivityDrafts } from './activityDrafts'
import { ensureActivityOrganiser } from '../ensureOrganiser'
import { openActivityDrafts, openActivityEditor } from '../routes'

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
