import { toRaw } from 'vue'
import { overtaken } from '@/net/apiClient'
import { pagingQueryJson } from '@/data/paging'
import { now, paidSince } from './dataChanged'
import { QVScrollViewState as State } from '../enums'
import { reportError } from '../reportError'
import { BaseController } from './BaseController'

export interface PagingState {
  /** The page that the next load asks for, from 1. */
  page: number
  pageSize: number
  /** For lists that page by cursor; "-1" when there is no more. */
  cursor: string
  state: State
}

interface LoadOptions {
  /** Without the refresh header or the footer's dots. */
  silent?: boolean
  /** From the first page again. */
  refresh?: boolean
}

const start: Omit<PagingState, 'pageSize'> = { page: 1, cursor: '0', state: State.inactive }

const mayLoadMore: State[] = [State.inactive, State.loadError, State.error, State.networkError]

/** A list that is loaded page by page. Each one supplies `fetchPage`. */
export abstract class PagedListController<T> extends BaseController {
  pagingState: PagingState = { ...start, pageSize: 10 }
  /** Everything loaded so far; null before the first load has ended. */
  items: T[] | null = null

  private cancelToken?: AbortController
  /** Counts the refreshes: an older load than the last one has nothing more to say. */
  private turn = 0
  /** The paging as the last finished load left it. */
  private settled = start
  /** How many items the server has dropped since the last load: its later pages have moved up by as many. */
  protected missing = 0

  /** The request for the page that `pagingState` names; it hands `signal` to its calls. */
  protected abstract fetchPage(): Promise<T[] | null>

  /** Runs before every load, which ends there when the answer is false. */
  protected async beforeLoad(): Promise<boolean> {
    return true
  }

  /** Runs after a page has arrived; nobody waits for it. */
  protected async afterLoad(_page: T[]): Promise<void> {}

  protected get pageQuery() {
    return pagingQueryJson(this.pagingState)
  }

  protected get signal() {
    return this.cancelToken?.signal
  }

  protected override load() {
    return this.loadList({ refresh: true })
  }

  refreshSilentlyFromStart() {
    return this.loadList({ silent: true, refresh: true })
  }

  async loadList({ silent = false, refresh = false }: LoadOptions = {}): Promise<void> {
    const paging = this.pagingState
    if (!refresh && !mayLoadMore.includes(paging.state)) return
    if (refresh) this.startRefresh(silent)
    else paging.state = silent ? State.silentLoading : State.loading

    const turn = this.turn
    const isOvertaken = () => turn !== this.turn
    const { missing } = this
    const known = refresh ? 0 : this.stepBack()
    try {
      const mayLoad = await this.beforeLoad()
      if (isOvertaken()) return
      if (!mayLoad) return this.putBack()
      this.cancelToken = new AbortController()
      const asked = paging.page
      const page = (await this.fetchPage()) ?? []
      // An older list than the one asked for last may have left its cursor.
      if (isOvertaken()) return void (paging.cursor = this.settled.cursor)
      paging.page = asked
      this.take(page, refresh, known)
      this.missing -= missing
    } catch (error) {
      reportError(error)
      if (!isOvertaken()) this.fail(refresh)
    }
  }

  private startRefresh(silent: boolean) {
    const paging = this.pagingState
    const isLoadingMore = paging.state === State.loading || paging.state === State.silentLoading
    this.cancelToken?.abort(isLoadingMore ? undefined : overtaken)
    this.turn++
    paging.page = 1
    paging.cursor = '0'
    const isFirst = this.items === null || paging.state === State.error
    if (isFirst) paging.state = State.initializing
    else if (silent) paging.state = State.silentRefreshing
    else paging.state = this.items?.length ? State.refreshing : State.refreshingEmpty
  }

  /** A list that has never been loaded goes on waiting for its first load. */
  private putBack() {
    if (this.items !== null) Object.assign(this.pagingState, this.settled)
  }

  /** Once items are missing, the next page begins among those that are shown. Gives how many of its own are. */
  private stepBack() {
    const paging = this.pagingState
    if (paging.cursor !== '0') return 0
    const pages = Math.ceil(this.missing / paging.pageSize)
    paging.page -= pages
    return pages * paging.pageSize - this.missing
  }

  private take(page: T[], refresh: boolean, known: number) {
    const paging = this.pagingState
    const isFirst = paging.page === 1 && !known
    this.items = isFirst ? page : [...(toRaw(this.items) ?? []), ...page.slice(known)]
    if (!page.length && refresh) paging.state = State.noResult
    else if (page.length >= paging.pageSize && paging.cursor !== '-1') {
      paging.page++
      paging.state = State.inactive
    } else paging.state = this.items.length < paging.pageSize ? State.noMoreFirst : State.noMore
    this.settled = { page: paging.page, cursor: paging.cursor, state: paging.state }
    if (refresh) this.lastLoadedAt = now()
    this.afterLoad(page).catch(reportError)
  }

  /** What is shown stays; only a list without items ends in an error view. */
  private fail(refresh: boolean) {
    const hasItems = !!this.items?.length
    if (refresh && hasItems) Object.assign(this.pagingState, this.settled)
    else if (refresh) {
      this.items = []
      this.settled = { ...start, state: State.error }
      this.pagingState.state = State.error
    } else {
      this.pagingState.page = this.settled.page
      this.pagingState.state = hasItems ? State.loadError : State.networkError
    }
  }

  /**
   * Shows the last known first page while the first load goes on. `fetchPage` calls it; what it shows counts as
   * no page, so the next one that arrives takes its place.
   */
  protected showCached(page: T[]) {
    if (this.items !== null || !page.length) return
    this.items = page
    this.pagingState.state = State.silentRefreshing
  }

  /** A request whose first answer is awaited with the last known page in view, which also stays if it fails. */
  protected async overLastKnown(readLastKnown: () => Promise<T[]>, request: Promise<T[]>) {
    if (this.items !== null) return request
    const { signal } = this
    const showing = readLastKnown()
      .then((page) => signal?.aborted || this.showCached(page))
      .catch(reportError)
    try {
      return await request
    } catch (error) {
      await showing
      throw error
    }
  }

  /** Shows other items without a load, as when one of them was deleted. */
  protected changeItems(items: T[]) {
    this.missing += Math.max(0, (this.items?.length ?? 0) - items.length)
    this.items = items
    const { state } = this.settled
    const hasEnded = state === State.noMore || state === State.noMoreFirst
    const next = items.length
      ? state === State.noResult
        ? State.noMoreFirst
        : state
      : hasEnded
        ? State.noResult
        : state
    if (this.pagingState.state === state) this.pagingState.state = next
    this.settled = { ...this.settled, state: next }
  }

  /** Nothing of the former user stays. A list that guests may see overrides this with a reload. */
  override onUserLogout() {
    this.turn++
    this.cancelToken?.abort(overtaken)
    this.items = null
    this.missing = 0
    this.settled = start
    Object.assign(this.pagingState, start)
  }

  override reloadIfStale() {
    if (this.isStale()) void this.refreshSilentlyFromStart()
  }
}

/** A list that reloads when a payment was made while another page lay above it. */
export abstract class RouteAwarePagedListController<T> extends PagedListController<T> {
  protected override isStale() {
    return paidSince(this.lastLoadedAt)
  }
}
