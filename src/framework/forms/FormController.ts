import { BaseController, type Ask } from '../controllers/BaseController'
import type { ConfirmOptions } from '../overlays/ConfirmDialog.vue'
import { showConfirmDialog } from '../overlays/showConfirmDialog'

export const unsavedQuestion = { title: '温馨提示', message: '内容未保存，确定要退出吗？' }

/** Fills the form once, so later loads, for example after a sign-in, keep the user's entries. */
export abstract class FormController extends BaseController {
  /** All values that the user can change. */
  abstract readonly entries: object
  protected readonly exitQuestion?: ConfirmOptions & { title: string }
  /** The user can't leave during this time, because they could then submit the same again. */
  isSending = false
  protected isFilled = false
  private firstEntries = ''
  private openExitQuestion: Promise<boolean> | null = null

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
    this.openExitQuestion = showConfirmDialog(exitQuestion.title, exitQuestion)
    return this.openExitQuestion.finally(() => (this.openExitQuestion = null))
  }

  /** For all requests that send the entries, after their uploads. Waits for an open exit question. */
  protected async submit(send: () => Promise<unknown>) {
    if (this.openExitQuestion && (await this.openExitQuestion)) return
    if (!this.isFilled || this.isSending || !this.page.isOpen) return
    this.isSending = true
    try {
      await send()
    } finally {
      this.isSending = false
    }
  }
}
