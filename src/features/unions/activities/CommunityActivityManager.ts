/*
 * Lists the activities of one union in pages, and lets the user create, edit or cancel them. The
 * union comes from the page's arguments and goes into each page query. Cancelling doesn't touch
 * the list here: cancelActivity marks the activities as changed, which is the marker that this
 * controller watches.
 */
import { ensureActivityOrganiser } from '@/features/activities/ensureOrganiser'
import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { showLoading } from '@/framework/overlays/loading'
import { openUnionActivityEditor } from '../routes'
import { cancelActivity, fetchUnionActivities, type UnionActivity } from './unionActivities'

export class CommunityActivityManager extends PagedListController<UnionActivity> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchUnionActivities

  private get unionId() {
    return this.page.text('unionId')
  }

  protected override query() {
    return { unionsId: this.unionId || null }
  }

  protected override watches(): Marker[] {
    return ['activitiesAndUnions']
  }

  async openEditor(activity?: UnionActivity) {
    // The page is checked last, because it may have been closed while the organiser check was
    // awaited.
    if (!(await ensureActivityOrganiser()) || !this.unionId || !this.page.isOpen) return
    // A new activity passes undefined, but an existing one without an id passes an empty string,
    // so the two remain distinct.
    void openUnionActivityEditor(this.unionId, activity && (activity.id ?? ''))
  }

  async confirmCancel({ id }: UnionActivity) {
    if (!(await showConfirmDialog('确定要取消活动吗？', { cancelText: '再想想' }))) return
    const endLoading = showLoading()
    await cancelActivity(id ?? '').finally(endLoading)
  }
}
