import { PagedListController } from '@/framework/controllers/PagedListController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import type { Activity } from '@/shared/activities/activityRecords'
import { deleteActivityDrafts, fetchActivityDrafts } from './activityDrafts'

export class ActivityDraftsController extends PagedListController<Activity> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchActivityDrafts

  /** The editor above may have changed, published or added one. */
  override onPageVisibleAgain() {
    void this.refreshSilentlyFromStart()
  }

  async confirmDeleteActivityDraft({ id }: Activity) {
    if (!(await showConfirmDialog('确认删除草稿？', { message: '此操作不可撤销' }))) return
    if (await deleteActivityDrafts(id ?? '')) await this.refreshSilentlyFromStart()
  }
}
