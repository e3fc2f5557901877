import { pagingQueryJson } from '@/data/paging'
import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { openPostDraft, openPostDrafts } from '../routes'
import { fetchPostDraftPage } from './postDrafts'

/** Leads to the drafts, or straight to a new post when there are none. */
export async function startPostCreation() {
  if (!userSession.isLoggedIn) return openLogin()
  const drafts = await fetchPostDraftPage(pagingQueryJson({ page: 1, pageSize: 10 }))
  void (drafts.totalCount ? openPostDrafts() : openPostDraft())
}
