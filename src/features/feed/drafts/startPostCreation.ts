import { pagingQueryJson } from '@/data/paging'
import { showLoading } from '@/framework/overlays/loading'
import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { openPostDraft, openPostDrafts } from '../routes'
import { fetchPostDraftPage } from './postDrafts'

export async function startPostCreation() {
  if (!userSession.isLoggedIn) return openLogin()
  const endLoading = showLoading(null)
  const drafts = await fetchPostDraftPage(pagingQueryJson({ page: 1, pageSize: 10 })).finally(endLoading)
  void (drafts.totalCount ? openPostDrafts() : openPostDraft())
}
