import { pagingQueryJson, type ListPage, type PageQuery } from '@/data/paging'
import { untilAborted } from '@/net/aborting'
import { withRequestDefaults } from '@/net/requestDefaults'
import { QVScrollViewState as State } from '../loadingStates'
import { reportError } from '../reportError'
import { asking, BaseController, type Ask } from './BaseController'
import type { Marker } from './dataChanged'
import { LoadedRows } from './LoadedRows'

interface PagingState {
  /** Number of the next page, from 1. */
  page: number
  pageSize: number
  cursor: string
  state: State
}

interface LoadOptions {
  /** Shows neither the refresh header nor the loading footer. */
  silent?: boolean
  refresh?: boolean
}

const mayLoadMore: State[] = [State.inactive, State.loadError, State.error, State.networkError]
const maxPageSize = 100

export abstract class PagedListController<T> extends BaseController {
  pagingState: PagingState = { page: 1, pageSize: 10, cursor: '0', state: State.inactive }
  /** Search word, category, order or the like. Change it with `choose`. */
  filter?: unknown

  /** Identifies an item. Null if no field does. */
  protected abstract readonly key: (keyof T & string) | null

  /**
   * |                            | `shown`              | `incoming`                    |
   * | -------------------------- | -------------------- | ----------------------------- |
   * | before the first load ends | null, or cached rows | new rows                      |
   * | while a further page loads | the rows so far      | the same object               |
   * | while a refresh runs       | the rows so far      | new rows, shown once it ends  |
   * | after a failure            | the rows so far      | unused                        |
   */
  private shown: LoadedRows<T> | null = null
  private incoming: LoadedRows<T> | null = null

  /** An array is the whole list. Requests after the first `await` go through `ask`, as in `load`. */
  protected abstract fetchPage(query: PageQuery, ask: Ask): Promise<ListPage<T> | T[] | null>

  protected query(): object | undefined {
    return undefined
  }

  /** Return false to cancel the load. */
  protected async beforeLoad(_ask: Ask): Promise<boolean> {
    return true
  }

  protected async afterLoad(_added: T[]): Promise<void> {}

  /** Null until the first load has finished or cached rows are shown. */
  get items(): T[] | null {
    return this.shown?.items ?? null
  }

  keyOf(item: T) {
    return this.key && item[this.key]
  }

  protected override load() {
    return this.loadList({ refresh: true })
  }

  refreshSilentlyFromStart() {
    return this.loadList({ silent: true, refresh: true })
  }

  /** Removes the old rows at once, so that they never show under the new filter. */
  choose(filter: this['filter']) {
    this.filter = filter
    this.shown = null
    return this.loadList({ refresh: true })
  }

  /** Returns whether a page has loaded. Never throws. */
  async loadList({ silent = false, refresh = false }: LoadOptions = {}): Promise<boolean> {
    if (!refresh && !mayLoadMore.includes(this.pagingState.state)) return false
    const signal = refresh ? this.begin('list') : this.signalOf('list')
    let hasWorked = false
    const run = this.runList(signal, silent, refresh).then((worked) => void (hasWorked = worked))
    await untilAborted(signal, run)
    return hasWorked
  }

  private async runList(signal: AbortSignal, silent: boolean, refresh: boolean) {
    const ask = asking(signal)
    const count = this.items?.length ?? 0
    const rows = !refresh && this.shown?.isLoaded ? this.shown : this.newRows()
    const known = new Set(rows.items)
    this.incoming = rows
    this.pagingState.state = refresh ? this.refreshing(silent) : silent ? State.silentLoading : State.loading
    this.pointTo(rows)
    const noteEnd = refresh ? this.noteLoad() : () => {}
    try {
      if (!(await ask(() => this.beforeLoad(ask)))) {
        this.rest()
        return false
      }
      // A silent refresh loads as many rows as before, so that the list keeps its scroll position.
      await this.read(rows, refresh && silent ? count : 0, ask)
      noteEnd(true)
      this.shown = rows
      this.rest()
      this.afterLoad(rows.items.filter((item) => !known.has(item))).catch(reportError)
      return true
    } catch (error) {
      noteEnd(false)
      reportError(error)
      this.fail(refresh)
      return false
    }
  }

  private async read(rows: LoadedRows<T>, count: number, ask: Ask) {
    const { pageSize: usual } = this.pagingState
    const pageSize = Math.max(usual, Math.min(Math.ceil(count / usual) * usual, maxPageSize))
    const wanted = Math.max(count, rows.items.length + 1)
    do {
      this.pointTo(rows, pageSize)
      const query = pagingQueryJson({ page: this.pagingState.page, pageSize }, this.query())
      rows.add((await ask(() => this.fetchPage(query, ask))) ?? [], query)
    } while (rows.hasMore && (rows.isBehind || rows.items.length < wanted))
  }

  private newRows(items?: T[]) {
    return new LoadedRows<T>((item) => this.keyOf(item), items)
  }

  private pointTo(rows: LoadedRows<T>, pageSize = this.pagingState.pageSize) {
    Object.assign(this.pagingState, { page: rows.nextPage(pageSize), cursor: rows.cursor })
  }

  private refreshing(silent: boolean) {
    if (!this.items || this.pagingState.state === State.error) return State.initializing
    if (silent) return State.silentRefreshing
    return this.items.length ? State.refreshing : State.refreshingEmpty
  }

  /** The state of the shown rows while nothing loads. */
  get restingState() {
    return this.shown?.stateFor(this.pagingState.pageSize) ?? State.inactive
  }

  private rest() {
    if (!this.shown) return
    this.pointTo(this.shown)
    this.pagingState.state = this.restingState
  }

  private fail(refresh: boolean) {
    if (refresh && !this.items?.length) this.shown = this.newRows()
    this.rest()
    if (!refresh) this.pagingState.state = this.items?.length ? State.loadError : State.networkError
  }

  /** Shows cached rows until the first request has finished, and after it has failed. */
  protected async withCachedRows<P>(readCache: () => Promise<T[]>, request: Promise<P>) {
    if (this.items !== null) return request
    const signal = this.signalOf('list')
    const showing = withRequestDefaults({ signal }, readCache)
      .then((rows) => signal.aborted || this.showCachedRows(rows))
      .catch(reportError)
    try {
      return await request
    } catch (error) {
      await showing
      throw error
    }
  }

  protected showCachedRows(rows: T[]) {
    if (this.items !== null || !rows.length) return
    this.shown = this.newRows(rows)
    this.pagingState.state = State.silentRefreshing
  }

  protected changeItems(items: T[]) {
    const rows = (this.shown ??= this.newRows())
    const paging = this.pagingState
    const isResting = paging.state === rows.stateFor(paging.pageSize)
    const left = new Set(items.map((item) => this.keyOf(item)))
    const gone = rows.items.filter((item) => !left.has(this.keyOf(item)))
    for (const each of new Set([rows, this.incoming])) each?.remove(gone)
    rows.items = items
    if (isResting) paging.state = rows.stateFor(paging.pageSize)
  }

  /** Call this when rows that are still shown have left the server's list. Otherwise the next page skips some. */
  protected noteDeparted(count: number) {
    this.shown?.moveUp(count)
  }

  override onUserLogout() {
    this.abortRequests()
    this.shown = null
    Object.assign(this.pagingState, { page: 1, cursor: '0', state: State.inactive })
  }

  override reloadIfStale() {
    if (this.isStale()) void this.refreshSilentlyFromStart()
  }

  override onOnlineAgain() {
    const { state } = this.pagingState
    if (state === State.error || state === State.networkError) void this.refreshSilentlyFromStart()
    else super.onOnlineAgain()
  }
}

export abstract class RouteAwarePagedListController<T> extends PagedListController<T> {
  protected override watches(): Marker[] {
    return ['paidPages']
  }
}
