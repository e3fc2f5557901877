import { PagedListController } from '@/framework/controllers/PagedListController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'

export interface DraftLook {
  /** Without one, null leaves no place for it. */
  cover: string | null
  text: string | null
  time: string | null
}

/** What the user has begun to write. Its page is a `DraftsPage`. */
export abstract class DraftsController<T extends { id: string | null }> extends PagedListController<T> {
  protected readonly key = 'id'
  /** How much of a draft's text shows. */
  readonly textLines: number = 2

  abstract lookOf(draft: T): DraftLook
  /** Tells whether the server has done it. */
  protected abstract remove(id: string | null): Promise<boolean>

  /** The editor above may have changed, published or added one. */
  override onPageVisibleAgain() {
    void this.refreshSilentlyFromStart()
  }

  async confirmRemove({ id }: T) {
    if (!(await showConfirmDialog('确认删除草稿？', { message: '此操作不可撤销' }))) return
    if (await this.remove(id)) await this.refreshSilentlyFromStart()
  }
}
