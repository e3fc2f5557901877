import { pagingQueryJson, type ListPage, type PageQuery } from '@/data/paging'
import { untilEnd } from '@/net/inTime'
import { withRequestDefaults } from '@/net/requestDefaults'
import { QVScrollViewState as State } from '../enums'
import { reportError } from '../reportError'
import { asking, BaseController, type Ask } from './BaseController'
import type { Marker } from './dataChanged'
import { LoadedRows } from './LoadedRows'

interface PagingState {
  /** The page that the next load asks for, from 1. */
  page: number
  pageSize: number
  /** What it asks for where the server doesn't number its pages. */
  cursor: string
  state: State
}

interface LoadOptions {
  /** Without the refresh header or the footer's dots. */
  silent?: boolean
  /** From the first page again. */
  refresh?: boolean
}

const mayLoadMore: State[] = [State.inactive, State.loadError, State.error, State.networkError]
/** So many rows are asked for at once at the most. */
const longestPage = 100

/** A list that is loaded page by page, or whole. Each one supplies `fetchPage`. */
export abstract class PagedListController<T> extends BaseController {
  pagingState: PagingState = { page: 1, pageSize: 10, cursor: '0', state: State.inactive }
  /** What the user has chosen to see. It changes by `choose`. */
  filter?: unknown

  /** What tells the items apart; null where nothing does. */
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

  /** The request for a page; an array is the whole list. What it asks after its first `await` goes through `ask`. */
  protected abstract fetchPage(query: PageQuery, ask: Ask): Promise<ListPage<T> | T[] | null>

  /** What the list asks for besides the page. */
  protected query(): object | undefined {
    return undefined
  }

  /** Runs before every load, which ends there when the answer is false. */
  protected async beforeLoad(_ask: Ask): Promise<boolean> {
    return true
  }

  /** Runs after a load, with what it has brought; nobody waits for it. */
  protected async afterLoad(_added: T[]): Promise<void> {}

  /** Everything loaded so far; null before the first load has ended. */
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

  /**
   * Another word, day, order or whatever else the list is asked by. It begins anew, as when it was opened: no rows of
   * the former choice stand under this one, not even if it fails.
   */
  choose(filter: this['filter']) {
    this.filter = filter
    this.shown = null
    return this.loadList({ refresh: true })
  }

  /** Tells whether the page has come. */
  async loadList({ silent = false, refresh = false }: LoadOptions = {}): Promise<boolean> {
    if (!refresh && !mayLoadMore.includes(this.pagingState.state)) return false
    const signal = refresh ? this.begin('list') : this.signalOf('list')
    let hasWorked = false
    const run = this.runList(signal, silent, refresh).then((worked) => void (hasWorked = worked))
    await untilEnd(signal, run)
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
      // Whoever reads further down finds as much as before.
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

  /** Asks for the next page, or for so many rows that it takes several. */
  private async read(rows: LoadedRows<T>, count: number, ask: Ask) {
    const { pageSize: usual } = this.pagingState
    const pageSize = Math.max(usual, Math.min(Math.ceil(count / usual) * usual, longestPage))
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

  /** A list that has never been loaded goes on waiting for its first load. */
  private rest() {
    if (!this.shown) return
    this.pointTo(this.shown)
    this.pagingState.state = this.shown.stateFor(this.pagingState.pageSize)
  }

  /** What is shown stays; only a list without items ends in an error view. */
  private fail(refresh: boolean) {
    if (refresh && !this.items?.length) this.shown = this.newRows()
    this.rest()
    if (!refresh) this.pagingState.state = this.items?.length ? State.loadError : State.networkError
  }

  /**
   * A request whose first answer is awaited with the last known page in view. That counts as no page: the next one
   * that arrives takes its place. It stays if the request fails.
   */
  protected async overLastKnown<P>(readLastKnown: () => Promise<T[]>, request: Promise<P>) {
    if (this.items !== null) return request
    const signal = this.signalOf('list')
    const showing = withRequestDefaults({ signal }, readLastKnown)
      .then((page) => signal.aborted || this.showLastKnown(page))
      .catch(reportError)
    try {
      return await request
    } catch (error) {
      await showing
      throw error
    }
  }

  /** Until the first load has ended. */
  protected showLastKnown(page: T[]) {
    if (this.items !== null || !page.length) return
    this.shown = this.newRows(page)
    this.pagingState.state = State.silentRefreshing
  }

  /** Shows other items without a load, as when one of them was deleted. */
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

  /** Rows that are still shown have left the server's list, as to another tab. */
  protected noteDeparted(count: number) {
    this.shown?.moveUp(count)
  }

  /** Nothing of the former user stays. */
  override onUserLogout() {
    this.endQuestions()
    this.shown = null
    Object.assign(this.pagingState, { page: 1, cursor: '0', state: State.inactive })
  }

  override reloadIfStale() {
    if (this.isStale()) void this.refreshSilentlyFromStart()
  }
}

/** A list that reloads when a payment was made while another page lay above it. */
export abstract class RouteAwarePagedListController<T> extends PagedListController<T> {
  protected override watches(): Marker[] {
    return ['paidPages']
  }
}
