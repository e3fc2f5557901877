import { PagedListController } from '@/framework/controllers/PagedListController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'

export interface DraftLook {
  /** "" reserves space for a missing cover, null doesn't. */
  cover: string | null
  text: string | null
  time: string | null
}

export abstract class DraftsController<T extends { id: string | null }> extends PagedListController<T> {
  protected readonly key = 'id'
  readonly textLines: number = 2

  abstract lookOf(draft: T): DraftLook
  protected abstract remove(id: string | null): Promise<boolean>

  override onPageVisibleAgain() {
    void this.refreshSilentlyFromStart()
  }

  async confirmRemove({ id }: T) {
    if (!(await showConfirmDialog('确认删除草稿？', { message: '此操作不可撤销' }))) return
    if (await this.remove(id)) await this.refreshSilentlyFromStart()
  }
}
