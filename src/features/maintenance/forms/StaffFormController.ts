import { isSameJson } from '@/data/decodeJson'
import { getStoredUserId } from '@/data/storedKeys'
import { markMaintenanceTasksChanged } from '@/framework/controllers/dataChanged'
import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { reportError } from '@/framework/reportError'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { storedMedia, type MediaGridItem } from '@/media/grids/mediaItems'
import { storedNames } from '@/media/upload/storedNames'
import { apiErrors, ApiRefusal, mayHaveArrived, type ApiFailure } from '@/net/apiErrors'
import { showToast } from '@/framework/overlays/toasts'

/** What a worker has done or found. */
interface Report {
  state?: number | null
  remark: string | null
  /** Addresses, separated by commas. */
  pictures: string | null
  /** The user's own, unless the server names somebody. */
  userId?: string | null
  userName?: string | null
}

interface Shipment {
  send: () => Promise<unknown>
  /** What `done` will be. Missing where the server can't be asked. */
  report?: Report
}

const another = 'another'

const contentOf = ({ state, remark, pictures, userId }: Report) => [
  ...[userId || getStoredUserId(), state],
  ...[remark ?? '', storedNames(pictures)],
]

/**
 * A form of the staff, who often stand where there is no network. What can't be sent stays as it is, pictures
 * included, and goes out once when they try again.
 */
export abstract class StaffFormController extends FormController {
  abstract override readonly entries: { pictures: MediaGridItem[] }
  protected override readonly exitQuestion = unsavedQuestion
  /** What the user has to know after a try without a response. */
  failure: string | null = null
  /** Shown once the server has taken the form. */
  protected readonly success?: string
  /** Says that the form may have arrived, where the server can't be asked. */
  protected readonly doubt?: string

  /** What stands on the server once the task is done. */
  get done(): Report | undefined {
    return
  }

  /** A result shows in place of the form. */
  get isReadOnly() {
    return !!this.done
  }

  /** Leaves what was entered, unless a result stands there already. */
  protected abstract override fill(): Promise<unknown>

  /** The pictures come as the server takes them: their addresses, joined by commas. */
  protected abstract shipment(pictures: string): Shipment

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
    this.failure = null
    try {
      const pictures = await storedMedia(() => this.entries.pictures)
      await this.submit(() => this.handIn(this.shipment(pictures.map(({ url }) => url).join(','))))
    } catch (error) {
      // Somebody else may have been quicker.
      if (error instanceof ApiRefusal) await this.fill().catch(reportError)
      else if ((error as ApiFailure).code !== apiErrors.cancelled.code)
        this.failure = (mayHaveArrived(error) && this.doubt) || '还没有提交成功，请留在本页，并在有网络时重试'
      throw error
    }
  }

  private async handIn({ send, report }: Shipment) {
    const stored = await sendUnlessThere<unknown>([this.page.path, this.page.input], {
      send,
      find: report && (() => this.findReport(report)),
      doubt: this.doubt,
    })
    markMaintenanceTasksChanged()
    if (stored === another) return showToast(`${this.done?.userName ?? '同事'}已提交结果`)
    if (this.success) showToast(this.success)
    this.page.close()
  }

  /** A result that can't be changed any more shows in place of the form, whoever has handed it in. */
  private async findReport(report: Report) {
    await this.fill()
    if (this.done && isSameJson(contentOf(this.done), contentOf(report))) return report
    return this.isReadOnly && another
  }
}
