import { BaseController, type Ask } from '../controllers/BaseController'
import type { ConfirmOptions } from '../overlays/ConfirmDialog.vue'
import { showConfirmDialog } from '../overlays/showConfirmDialog'

/** The usual `exitQuestion`. */
export const unsavedQuestion = { title: '温馨提示', message: '内容未保存，确定要退出吗？' }

/**
 * A page on which something is entered and sent. It is filled once: a later load, as after a sign-in, leaves what the
 * user has entered, and so does a request that fails.
 */
export abstract class FormController extends BaseController {
  /** What the user can change. */
  abstract readonly entries: object
  /** Asked before the user leaves entries that were not sent. Without it the page simply closes. */
  protected readonly exitQuestion?: ConfirmOptions & { title: string }
  /** Keeps the page: whoever left now could send the same a second time. */
  isSending = false
  protected isFilled = false
  private firstEntries = ''
  /** The question whether to leave, while it stands there. */
  private leaving: Promise<boolean> | null = null

  /** Fills the form with what there is already. */
  protected async fill(_ask: Ask): Promise<unknown> {
    return
  }

  protected override async load(ask: Ask) {
    if (this.isFilled) return false
    await this.fill(ask)
    this.firstEntries = JSON.stringify(this.entries)
    this.isFilled = true
  }

  get hasChanges() {
    return this.isFilled && JSON.stringify(this.entries) !== this.firstEntries
  }

  override onInit() {
    this.page.willPop = () => this.confirmUnsavedExit()
  }

  override async confirmUnsavedExit() {
    if (this.isSending) return false
    const { exitQuestion, hasChanges } = this
    if (!exitQuestion || !hasChanges) return true
    this.leaving = showConfirmDialog(exitQuestion.title, exitQuestion)
    return this.leaving.finally(() => (this.leaving = null))
  }

  /**
   * Whatever sends the entries goes through here, once its uploads have ended. Nothing is sent before the form has
   * been filled, after the user has left it, behind the question whether to, or while something else is being sent.
   */
  protected async submit(send: () => Promise<unknown>) {
    if (this.leaving && (await this.leaving)) return
    if (!this.isFilled || this.isSending || !this.page.isOpen) return
    this.isSending = true
    try {
      await send()
    } finally {
      this.isSending = false
    }
  }
}
