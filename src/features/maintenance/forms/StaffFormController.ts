import { getStoredUserId } from '@/data/storedKeys'
import { markMaintenanceTasksChanged } from '@/framework/controllers/dataChanged'
import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { reportError } from '@/framework/reportError'
import { storedMedia, type MediaGridItem } from '@/media/grids/mediaItems'
import { apiErrors, ApiRefusal, type ApiFailure } from '@/net/apiErrors'
import { storedNames } from '@/media/upload/storedNames'
import { sendOnce, type Shipment } from '@/framework/sendOnce'
import { showToast } from '@/net/overlay'

/** What stands on the server once the task is done: `content` is what `shipment` calls so. */
export const resultIf = (isDone: boolean, content: unknown) =>
  isDone ? [{ content, says: '这里已有另一份结果' }] : []

/** A remark with its pictures, from the form or from the server's record, which may say whose it is. */
export const reportOf = (remark: string | null, pictures: string | null, by?: string | null) => [
  by || getStoredUserId(),
  remark ?? '',
  storedNames(pictures),
]

/**
 * A form of the staff, who often stand where there is no network. What can't be sent stays as it is, pictures
 * included, and goes out once when they try again.
 */
export abstract class StaffFormController extends FormController {
  abstract override readonly entries: { pictures: MediaGridItem[] }
  protected override readonly exitQuestion = unsavedQuestion
  /** The last try has not come through, and neither the server nor the person has decided so. */
  isUnsent = false
  /** Shown once the server has taken the form. */
  protected readonly success?: string

  /** Somebody's result stands there already, and is shown. */
  get isReadOnly() {
    return false
  }

  /** Leaves what was entered, unless a result stands there already. */
  protected abstract override fill(): Promise<unknown>

  /** How the form reaches the server. The pictures come as the server takes them: their addresses, joined by commas. */
  protected abstract shipment(pictures: string): Shipment<unknown>

  override get hasChanges() {
    return !this.isReadOnly && super.hasChanges
  }

  /** Without a word the page would seem to hang: a weak network can take half a minute. */
  override async confirmUnsavedExit() {
    if (this.isSending) showToast('正在提交，请稍候')
    return super.confirmUnsavedExit()
  }

  /** What the former user has entered goes with them. */
  override onUserLogout() {
    this.page.close()
  }

  async send() {
    this.isUnsent = false
    try {
      const pictures = await storedMedia(() => this.entries.pictures)
      await this.submit(() => this.handIn(pictures.map(({ url }) => url).join(',')))
    } catch (error) {
      const isDecided = error instanceof ApiRefusal || (error as ApiFailure).code === apiErrors.cancelled.code
      this.isUnsent = !isDecided
      // Somebody else may have been quicker.
      if (error instanceof ApiRefusal) await this.fill().catch(reportError)
      throw error
    }
  }

  private async handIn(pictures: string) {
    await sendOnce(this.shipment(pictures))
    markMaintenanceTasksChanged()
    if (this.success) showToast(this.success)
    this.page.close()
  }
}
