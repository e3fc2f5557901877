import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { pages } from '@/framework/navigation/pageStack'
import { fetchActivityDrafts } from './activityDrafts'
import { ensureActivityOrganiser } from './organiserGate'

/** Leads an organiser to the drafts, or straight to a new activity when there are none. */
export async function startActivityCreation() {
  if (!userSession.isLoggedIn) return openLogin()
  if (!(await ensureActivityOrganiser())) return
  const drafts = await fetchActivityDrafts({})
  void pages.open(drafts.length ? '/courseDraft' : '/courseCreate')
}
