import { overtaken } from '@/net/apiClient'
import { ApiRefusal } from '@/net/apiErrors'
import { inTime, untilEnd } from '@/net/inTime'
import { withRequestDefaults } from '@/net/requestDefaults'
import { QVLoadingStatus } from '../enums'
import type { PageRoute } from '../navigation/pageRoute'
import { reportError } from '../reportError'
import { changedAt, now, type Marker } from './dataChanged'

/** Makes those calls of a load that come after its first `await`: so they end with it as well. */
export type Ask = <T>(call: () => Promise<T>) => Promise<T>

/**
 * The state of a page and what can be done on it. `useController` makes one for a page and keeps it for
 * exactly as long as the page is open.
 */
export abstract class BaseController {
  /** Whether the page's first data has come. */
  loadingStatus: QVLoadingStatus = QVLoadingStatus.loading
  /** Why the server has refused the last load; "" where it hasn't. */
  refusal = ''
  /** The page that the controller stands on: its input, and the way to close or replace it. */
  readonly page!: PageRoute

  /** From when the data is: the beginning of the last load that has worked, or of one that is still under way. */
  protected loadedAt = now()
  private askedAt = 0
  private readonly questions = new Map<string, AbortController>()

  /**
   * The page's own load; it may run again at any time, after a sign-in for one. What it has asked by itself ends
   * with the page, with a sign-out and with the next load; after its first `await` it asks through `ask`. False says
   * that the page shows no newer data than before.
   */
  protected async load(_ask: Ask): Promise<unknown> {
    return
  }

  /** What is shown here and may change elsewhere. */
  protected watches(): Marker[] {
    return []
  }

  /** Whether the user may leave, who is asked where something entered would be lost. */
  async confirmUnsavedExit() {
    return true
  }

  onInit() {}

  /** The page is on the screen. */
  onReady() {
    void this.loadAndMarkCompleted()
  }

  onClose() {}
  onUserLogin() {}
  onUserLogout() {}

  /** Loads, in place of a load that still runs. A first one that fails ends in the error view. */
  loadAndMarkCompleted() {
    const signal = this.begin('load')
    return untilEnd(signal, this.runLoad(signal))
  }

  private async runLoad(signal: AbortSignal) {
    if (this.loadingStatus === QVLoadingStatus.failed) this.loadingStatus = QVLoadingStatus.loading
    const settle = this.noteLoad()
    try {
      const isNew = await withRequestDefaults({ signal }, () => this.load(asking(signal)))
      if (signal.aborted) return
      settle(isNew !== false)
      this.refusal = ''
      this.loadingStatus = QVLoadingStatus.completed
    } catch (error) {
      if (signal.aborted) return
      settle(false)
      this.refusal = error instanceof ApiRefusal ? error.reason : ''
      reportError(error)
      if (this.loadingStatus === QVLoadingStatus.loading) this.loadingStatus = QVLoadingStatus.failed
    }
  }

  /** A change that comes while a load is under way may or may not be in its answer, so it counts as later. */
  protected noteLoad() {
    const startedAt = (this.askedAt = now())
    return (hasWorked: boolean) => {
      if (hasWorked) this.loadedAt = startedAt
      this.askedAt = 0
    }
  }

  /** Asks something besides the load: so late answers, and those to an older question of that name, count for nothing. */
  protected askNewest<T>(question: string, call: () => Promise<T>) {
    return asking(this.begin(question))(call)
  }

  /** The signal of a new question. It ends with the next one of that name, with a sign-out and with the page. */
  protected begin(question: string) {
    this.questions.get(question)?.abort(overtaken)
    const asked = new AbortController()
    this.questions.set(question, asked)
    return asked.signal
  }

  /** The signal that the last question of that name still has. */
  protected signalOf(question: string) {
    const asked = this.questions.get(question)?.signal
    return asked && !asked.aborted ? asked : this.begin(question)
  }

  /** Whatever is still to be answered has nothing more to say. */
  endQuestions() {
    this.questions.forEach((asked) => asked.abort(overtaken))
  }

  /** The page above was closed, and this one is visible again. */
  onPageVisibleAgain() {
    this.reloadIfStale()
  }

  /** Whether what the page shows has changed elsewhere since it was loaded, or couldn't be loaded at all. */
  protected isStale() {
    if (this.loadingStatus === QVLoadingStatus.failed) return true
    const known = Math.max(this.loadedAt, this.askedAt)
    return this.watches().some((marker) => known < changedAt[marker])
  }

  reloadIfStale() {
    if (this.isStale()) void this.loadAndMarkCompleted()
  }
}

export const asking =
  (signal: AbortSignal): Ask =>
  (call) =>
    inTime(signal, withRequestDefaults({ signal }, call))

/** Reloads when a payment was made while another page lay above. */
export abstract class RouteAwareController extends BaseController {
  protected override watches(): Marker[] {
    return ['paidPages']
  }
}
