import { markMaintenanceTasksChanged } from '@/framework/controllers/dataChanged'
import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { storedMedia, type MediaGridItem } from '@/media/grids/mediaItems'
import { ApiRefusal } from '@/net/apiErrors'
import { Delivery } from '@/net/Delivery'
import { showToast } from '@/net/overlay'

/**
 * A form of the staff, who often stand where there is no network. What can't be sent stays as it is, pictures
 * included, and goes out once when they try again.
 */
export abstract class StaffFormController extends FormController {
  abstract override readonly entries: { pictures: MediaGridItem[] }
  protected override readonly exitQuestion = unsavedQuestion
  /** The last try has not come through. */
  isUnsent = false
  protected readonly delivery = new Delivery()
  /** Shown once the server has taken the form. */
  protected readonly success?: string

  /** Sends the form. The pictures come as the server takes them: their addresses, joined by commas. */
  protected abstract post(pictures: string): Promise<unknown>

  /** Whether the server has taken the form after all; asked before a second try while that is in doubt. */
  protected async hasArrived() {
    return false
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
      await this.submit(() => this.sendOnce(pictures.map(({ url }) => url).join(',')))
    } catch (error) {
      this.isUnsent = !(error instanceof ApiRefusal)
      throw error
    }
  }

  private async sendOnce(pictures: string) {
    await this.delivery.once(
      () => this.post(pictures),
      () => this.hasArrived(),
    )
    markMaintenanceTasksChanged()
    if (this.success) showToast(this.success)
    this.page.close()
  }
}
