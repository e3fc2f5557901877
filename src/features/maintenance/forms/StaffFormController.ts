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

interface Report {
  state?: number | null
  remark: string | null
  /** URLs, separated by commas. */
  pictures: string | null
  /** Defaults to the signed-in user. */
  userId?: string | null
  userName?: string | null
}

interface Submission {
  send: () => Promise<unknown>
  /** The expected value of `done` afterwards. Missing if the result can't be requested. */
  report?: Report
}

const fromColleague = 'fromColleague'

const contentOf = ({ state, remark, pictures, userId }: Report) => [
  userId || getStoredUserId(),
  state,
  remark ?? '',
  storedNames(pictures),
]

/** Staff often lack a network. Their forms keep the entries after a failure and never submit them twice. */
export abstract class StaffFormController extends FormController {
  abstract override readonly entries: { pictures: MediaGridItem[] }
  protected override readonly exitQuestion = unsavedQuestion
  failure: string | null = null
  protected readonly success?: string
  /** Says that the form may have arrived, for forms whose result can't be requested. */
  protected readonly doubt?: string

  /** The result on the server. Undefined until the task is done. */
  get done(): Report | undefined {
    return
  }

  get isReadOnly() {
    return !!this.done
  }

  /** Must keep the entries, unless the task already has a result. */
  protected abstract override fill(): Promise<unknown>

  /** `pictures` are the URLs, joined by commas. */
  protected abstract submission(pictures: string): Submission

  override get hasChanges() {
    return !this.isReadOnly && super.hasChanges
  }

  override async confirmUnsavedExit() {
    if (this.isSending) showToast('正在提交，请稍候')
    return super.confirmUnsavedExit()
  }

  /** The next user mustn't see the entries. */
  override onUserLogout() {
    this.page.close()
  }

  async send() {
    this.failure = null
    try {
      const pictures = await storedMedia(() => this.entries.pictures)
      await this.submit(() => this.submitOnce(this.submission(pictures.map(({ url }) => url).join(','))))
    } catch (error) {
      // A colleague may have submitted a result first.
      if (error instanceof ApiRefusal) await this.fill().catch(reportError)
      else if ((error as ApiFailure).code !== apiErrors.cancelled.code)
        this.failure = (mayHaveArrived(error) && this.doubt) || '还没有提交成功，请留在本页，并在有网络时重试'
      throw error
    }
  }

  private async submitOnce({ send, report }: Submission) {
    const stored = await sendUnlessThere<unknown>([this.page.path, this.page.input], {
      send,
      find: report && (() => this.findReport(report)),
      doubt: this.doubt,
    })
    markMaintenanceTasksChanged()
    if (stored === fromColleague) return showToast(`${this.done?.userName ?? '同事'}已提交结果`)
    if (this.success) showToast(this.success)
    this.page.close()
  }

  /** Reloads the task, so that a final result replaces the form, whoever has submitted it. */
  private async findReport(report: Report) {
    await this.fill()
    if (this.done && isSameJson(contentOf(this.done), contentOf(report))) return report
    return this.isReadOnly && fromColleague
  }
}
