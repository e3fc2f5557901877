import { now, paidSince } from './dataChanged'
import { QVLoadingStatus } from '../enums'
import type { PageRoute } from '../navigation/pageRoute'
import { reportError } from '../reportError'

/**
 * The state of a page and what can be done on it. `useController` makes one for a page and keeps it for
 * exactly as long as the page is open.
 */
export abstract class BaseController {
  /** Whether the page's first data has come. */
  loadingStatus: QVLoadingStatus = QVLoadingStatus.loading
  lastLoadedAt = now()
  /** The page that the controller stands on: its input, and the way to close or replace it. */
  readonly page!: PageRoute

  private loadInFlight?: Promise<void>
  private loadAgain = false

  /** The page's own load; it may run again at any time, after a sign-in for one. */
  protected async load(): Promise<void> {}

  onInit() {}

  /** The page is on the screen. */
  onReady() {
    void this.loadAndMarkCompleted()
  }

  onClose() {}
  onUserLogin() {}
  onUserLogout() {}

  /**
   * Loads and turns a first load that fails into the error view; a later one leaves the page as it is. Loads
   * never overlap: one that is asked for meanwhile follows, so the newest answer has the last word.
   */
  loadAndMarkCompleted(): Promise<void> {
    if (this.loadInFlight) {
      this.loadAgain = true
      return this.loadInFlight
    }
    this.loadInFlight = this.runLoads().finally(() => (this.loadInFlight = undefined))
    return this.loadInFlight
  }

  private async runLoads() {
    if (this.loadingStatus === QVLoadingStatus.failed) this.loadingStatus = QVLoadingStatus.loading
    do {
      this.loadAgain = false
      try {
        await this.load()
        this.loadingStatus = QVLoadingStatus.completed
        this.lastLoadedAt = now()
      } catch (error) {
        reportError(error)
      }
    } while (this.loadAgain)
    if (this.loadingStatus === QVLoadingStatus.loading) this.loadingStatus = QVLoadingStatus.failed
  }

  /** The page above was closed, and this one is visible again. */
  onPageVisibleAgain() {
    this.reloadIfStale()
  }

  /** Whether what the page shows has changed elsewhere since it was loaded. */
  protected isStale() {
    return false
  }

  reloadIfStale() {
    if (this.isStale()) void this.loadAndMarkCompleted()
  }
}

/** Reloads when a payment was made while another page lay above; others compare with a marker of their own. */
export abstract class RouteAwareController extends BaseController {
  protected override isStale() {
    return paidSince(this.lastLoadedAt)
  }
}
