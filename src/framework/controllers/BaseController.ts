import { overtaken } from '@/net/apiClient'
import { ApiRefusal } from '@/net/apiErrors'
import { unlessAborted, untilAborted } from '@/net/aborting'
import { requestDefaults, withRequestDefaults } from '@/net/requestDefaults'
import { QVLoadingStatus } from '../loadingStates'
import type { PageRoute } from '../navigation/pageRoute'
import { reportError } from '../reportError'
import { changedAt, now, type Marker } from './dataChanged'

/** Runs requests of a load after its first `await`, so that they are aborted with it. */
export type Ask = <T>(call: () => Promise<T>) => Promise<T>

/** State and actions of a page, or of a view on it. Components create theirs with `useController`. */
export abstract class BaseController {
  /** Failures of later loads don't change it. */
  loadingStatus: QVLoadingStatus = QVLoadingStatus.loading
  /** The server's reason for refusing the last load. */
  refusal = ''
  readonly page!: PageRoute

  protected loadedAt = now()
  private loadingSince = 0
  private readonly abortControllers = new Map<string, AbortController>()

  /**
   * Runs again after sign-ins, sign-outs and changes that the page `watches`. The next load, a sign-out and
   * leaving the page abort its requests. Those after the first `await` need `ask` for that. Return false if
   * the page has no newer data than before.
   */
  protected async load(_ask: Ask): Promise<unknown> {
    return
  }

  /** Data whose changes on other pages reload this one. */
  protected watches(): Marker[] {
    return []
  }

  /**
   * Asks before entries are lost: when the session ends, and in a `FormController` also when the user leaves.
   * Return false to stay.
   */
  async confirmUnsavedExit() {
    return true
  }

  onInit() {}

  onReady() {
    void this.loadAndMarkCompleted()
  }

  onClose() {}
  onUserLogin() {}
  onUserLogout() {}

  /** Never throws. */
  loadAndMarkCompleted() {
    const signal = this.begin('load')
    return untilAborted(signal, this.runLoad(signal))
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

  /** A change during a load causes another one, because the response may lack it. */
  protected noteLoad() {
    const startedAt = (this.loadingSince = now())
    return (hasWorked: boolean) => {
      if (hasWorked) this.loadedAt = startedAt
      this.loadingSince = 0
    }
  }

  /** For requests outside `load`. The next one of the same name aborts it, and its promise never settles. */
  protected askNewest<T>(name: string, call: () => Promise<T>) {
    return asking(this.begin(name))(call)
  }

  protected begin(name: string) {
    this.abortControllers.get(name)?.abort(overtaken)
    const request = new AbortController()
    this.abortControllers.set(name, request)
    return request.signal
  }

  protected signalOf(name: string) {
    const signal = this.abortControllers.get(name)?.signal
    return signal && !signal.aborted ? signal : this.begin(name)
  }

  abortRequests() {
    this.abortControllers.forEach((request) => request.abort(overtaken))
  }

  /** Called when the page above has closed, or the user has returned to the tab. */
  onPageVisibleAgain() {
    this.reloadIfStale()
  }

  /** Called once the phone is online again. */
  onOnlineAgain() {
    this.reloadIfStale()
  }

  protected isStale() {
    if (this.loadingStatus === QVLoadingStatus.failed) return true
    const known = Math.max(this.loadedAt, this.loadingSince)
    return this.watches().some((marker) => known < changedAt[marker])
  }

  reloadIfStale() {
    if (this.isStale()) void this.loadAndMarkCompleted()
  }
}

export function asking(signal: AbortSignal): Ask {
  const defaults = { ...requestDefaults(), signal }
  return (call) => unlessAborted(signal, withRequestDefaults(defaults, call))
}

/** Also reloads after payments and long absences, which change orders, prices and stock. */
export abstract class RouteAwareController extends BaseController {
  protected override watches(): Marker[] {
    return ['paidPages', 'absence']
  }
}
