import { toRaw } from 'vue'
import { pagingQueryJson, type ListPage, type PageQuery } from '@/data/paging'
import { during, untilEnd } from '@/net/during'
import { QVScrollViewState as State } from '../enums'
import { reportError } from '../reportError'
import { asking, BaseController, type Ask } from './BaseController'
import type { Marker } from './dataChanged'

interface PagingState {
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

/** The list as a load that has ended left it, and as one that fails leaves it again. */
interface Settled<T> {
  page: number
  cursor: string
  state: State
  filter: unknown
  items: T[] | null
}

const start = { page: 1, cursor: '0', state: State.inactive }
const mayLoadMore: State[] = [State.inactive, State.loadError, State.error, State.networkError]
/** So many rows are asked for at once at the most. */
const longestPage = 100

/** A list that is loaded page by page. Each one supplies `fetchPage`. */
export abstract class PagedListController<T> extends BaseController {
  pagingState: PagingState = { ...start, pageSize: 10 }
  /** Everything loaded so far; null before the first load has ended. */
  items: T[] | null = null
  /** What the user has chosen to see. It changes by `choose`. */
  filter?: unknown

  /** What tells the items apart; null where nothing does. */
  protected abstract readonly key: (keyof T & string) | null

  private settled: Settled<T> = { ...start, filter: undefined, items: null }
  /** How many items the server has dropped since the last load: its later pages have moved up by as many. */
  protected missing = 0
  /** Further pages in a row that have brought nothing new. */
  private idlePages = 0

  /** The request for a page. What it asks after its first `await` goes through `ask`. */
  protected abstract fetchPage(query: PageQuery, ask: Ask): Promise<ListPage<T> | T[] | null>

  /** What the list asks for besides the page. */
  protected query(): object | undefined {
    return undefined
  }

  /** Runs before every load, which ends there when the answer is false. */
  protected async beforeLoad(_ask: Ask): Promise<boolean> {
    return true
  }

  /** Runs after a page has arrived; nobody waits for it. */
  protected async afterLoad(_page: T[]): Promise<void> {}

  keyOf(item: T) {
    return this.key && item[this.key]
  }

  protected override load() {
    return this.loadList({ refresh: true })
  }

  refreshSilentlyFromStart() {
    return this.loadList({ silent: true, refresh: true })
  }

  /** Shows the loading view at once. If the first page fails, choice and rows are again what they were. */
  choose(filter: this['filter']) {
    this.filter = filter
    this.items = null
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
    const paging = this.pagingState
    const pageSize = silent && refresh ? this.shownLength : paging.pageSize
    if (refresh) this.startRefresh(silent)
    else paging.state = silent ? State.silentLoading : State.loading

    const ask = asking(signal)
    const settle = refresh ? this.noteLoad() : () => {}
    try {
      if (!(await ask(() => this.beforeLoad(ask)))) {
        this.putBack()
        return false
      }
      const { missing } = this
      if (!refresh) this.stepBack()
      const query = pagingQueryJson({ page: paging.page, pageSize }, this.query())
      const page = (await ask(() => this.fetchPage(query, ask))) ?? []
      this.take(page, refresh, pageSize)
      this.missing -= missing
      settle(true)
      return true
    } catch (error) {
      settle(false)
      reportError(error)
      this.fail(refresh)
      return false
    }
  }

  /** A silent refresh asks for all that is shown, so that whoever reads further down keeps their place. */
  private get shownLength() {
    const { pageSize, cursor } = this.pagingState
    if (cursor !== '0' || this.key === null) return pageSize
    const pages = Math.ceil((this.settled.items?.length ?? 0) / pageSize)
    return Math.min(Math.max(pages, 1) * pageSize, Math.max(longestPage, pageSize))
  }

  private startRefresh(silent: boolean) {
    const paging = this.pagingState
    const isFirst = this.items === null || paging.state === State.error
    Object.assign(paging, { page: 1, cursor: '0' })
    if (isFirst) paging.state = State.initializing
    else if (silent) paging.state = State.silentRefreshing
    else paging.state = this.items?.length ? State.refreshing : State.refreshingEmpty
  }

  /** A list that has never been loaded goes on waiting for its first load. */
  private putBack() {
    const { filter, items, ...paging } = this.settled
    if (!items) return
    Object.assign(this, { filter, items })
    Object.assign(this.pagingState, paging)
  }

  /** Once items are missing, the next page begins among those that are shown. */
  private stepBack() {
    const paging = this.pagingState
    if (paging.cursor === '0') paging.page -= Math.ceil(this.missing / paging.pageSize)
  }

  /** What a page brings again, because newer items have moved it, shows once. */
  private take(page: ListPage<T> | T[], refresh: boolean, pageSize: number) {
    const paging = this.pagingState
    const [rows, received] = Array.isArray(page) ? [page, page.length] : [page.list, page.received]
    const isFull = received >= pageSize && paging.cursor !== '-1'

    // What is only the last known page makes way for the first that comes.
    const before = refresh || this.settled.page === 1 ? [] : (toRaw(this.settled.items) ?? [])
    const added = this.withoutKnown(rows, before)
    // Rows beyond the longest page stay as they are.
    const after = refresh && isFull && pageSize > paging.pageSize ? this.settled.items!.slice(pageSize) : []
    this.items = [...before, ...added, ...this.withoutKnown(after, added)]

    this.idlePages = added.length ? 0 : this.idlePages + 1
    if (!received && refresh) paging.state = State.noResult
    else if (isFull && this.idlePages < 2) {
      paging.page = refresh ? Math.ceil(this.items.length / paging.pageSize) + 1 : paging.page + 1
      paging.state = State.inactive
    } else paging.state = this.items.length < paging.pageSize ? State.noMoreFirst : State.noMore
    this.settle()
    this.afterLoad(rows).catch(reportError)
  }

  private withoutKnown(rows: T[], known: T[]) {
    const keys = new Set(known.map((item) => this.keyOf(item)))
    return rows.filter((item) => {
      const key = this.keyOf(item)
      return key == null || (!keys.has(key) && !!keys.add(key))
    })
  }

  private settle() {
    const { filter, items } = this
    const { page, cursor, state } = this.pagingState
    this.settled = { page, cursor, state, filter, items }
  }

  /** What is shown stays; only a list without items ends in an error view. */
  private fail(refresh: boolean) {
    const hasItems = !!this.settled.items?.length
    if (refresh && hasItems) this.putBack()
    else if (refresh) {
      this.items = []
      Object.assign(this.pagingState, start, { state: State.error })
      this.settle()
    } else {
      this.pagingState.page = this.settled.page
      this.pagingState.state = hasItems ? State.loadError : State.networkError
    }
  }

  /**
   * A request whose first answer is awaited with the last known page in view. That counts as no page: the next one
   * that arrives takes its place. It stays if the request fails.
   */
  protected async overLastKnown(readLastKnown: () => Promise<T[]>, request: Promise<ListPage<T> | T[]>) {
    if (this.items !== null) return request
    const signal = this.signalOf('list')
    const showing = during(signal, readLastKnown)
      .then((page) => signal.aborted || this.showLastKnown(page))
      .catch(reportError)
    try {
      return await request
    } catch (error) {
      await showing
      throw error
    }
  }

  private showLastKnown(page: T[]) {
    if (this.items !== null || !page.length) return
    this.items = page
    this.settled = { ...start, filter: this.filter, items: page }
    this.pagingState.state = State.silentRefreshing
  }

  /** Shows other items without a load, as when one of them was deleted. */
  protected changeItems(items: T[]) {
    this.missing += Math.max(0, (this.items?.length ?? 0) - items.length)
    this.items = items
    const { state } = this.settled
    const hasEnded = state === State.noMore || state === State.noMoreFirst
    const next =
      items.length && state === State.noResult
        ? State.noMoreFirst
        : !items.length && hasEnded
          ? State.noResult
          : state
    if (this.pagingState.state === state) this.pagingState.state = next
    this.settled = { ...this.settled, state: next, items }
  }

  /** Nothing of the former user stays. */
  override onUserLogout() {
    this.endQuestions()
    this.items = null
    this.missing = 0
    Object.assign(this.pagingState, start)
    this.settle()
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
