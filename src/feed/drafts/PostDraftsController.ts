import { RouteAwarePagedListController } from '@/framework/controllers/PagedListController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { fetchPostDraftPage, removePostDraft, type PostDraft } from './postDrafts'

export class PostDraftsController extends RouteAwarePagedListController<PostDraft> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchPostDraftPage

  /** In the editor a draft was changed, published or added. */
  override onPageVisibleAgain() {
    void this.refreshSilentlyFromStart()
  }

  async confirmRemovePostDraft(id: string | null) {
    if (!(await showConfirmDialog('确认删除草稿？', { message: '此操作不可撤销' }))) return
    if (await removePostDraft(id)) await this.loadList({ refresh: true })
  }
}
