import { getStoredUserId } from '@/data/storedKeys'
import { quoted } from '@/data/values'
import { markMaintenanceTasksChanged } from '@/framework/controllers/dataChanged'
import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { reportError } from '@/framework/reportError'
import { storedMedia, type MediaGridItem } from '@/media/grids/mediaItems'
import { apiErrors, ApiRefusal, type ApiFailure } from '@/net/apiErrors'
import { storedNames } from '@/media/upload/storedNames'
import { sendOnce, type Shipment } from '@/framework/sendOnce'
import { showToast } from '@/framework/overlays/toasts'

/** What has been done or found, from the form or from the server's record, which may say whose it is. */
interface Report {
  state?: number | null
  remark: string | null
  pictures: string | null
  by?: string | null
}

export const contentOf = ({ state, remark, pictures, by }: Report) => [
  ...[by || getStoredUserId(), remark ?? ''],
  ...[storedNames(pictures), state],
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

  /** What stands on the server once the task is done. */
  protected get done(): Report | undefined {
    return
  }

  /** A result shows in place of the form. */
  get isReadOnly() {
    return !!this.done
  }

  /** Leaves what was entered, unless a result stands there already. */
  protected abstract override fill(): Promise<unknown>

  /** How the form reaches the server. The pictures come as the server takes them: their addresses, joined by commas. */
  protected abstract shipment(pictures: string): Omit<Shipment<unknown>, 'look'> & Partial<Shipment<unknown>>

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
    const shipment = this.shipment(pictures)
    await sendOnce({ isSingle: true, look: () => this.findResult(), change: shipment.send, ...shipment })
    markMaintenanceTasksChanged()
    if (this.success) showToast(this.success)
    this.page.close()
  }

  /** Somebody else may have been quicker, or an earlier version from here. */
  private async findResult() {
    await this.fill()
    const { done, isReadOnly } = this
    if (!done) return []
    const says = `这里已有结果${done.remark ? quoted(done.remark) : ''}`
    return [{ content: contentOf(done), says, answer: isReadOnly ? undefined : null }]
  }
}
