import { toRaw } from 'vue'
import type { ListPage, PageQuery } from '@/data/paging'
import { QVScrollViewState as State } from '../enums'

/**
 * The rows that a list has from the server, and where the next page begins. Between two pages the server's rows change:
 * new ones push the others down, and where the user or somebody else takes some out, those below move up.
 */
export class LoadedRows<T> {
  /** Whether any of it has come from the server, this time. */
  isLoaded = false
  /** The list has come in one answer. */
  isWhole = false
  hasMore = true
  /** What to ask for the next page with, where the server doesn't number them. */
  cursor = '0'
  /** So many of the server's rows stand before the next page. */
  private before = 0
  /** And so many behind it. Whatever happens above them, they stay as many. */
  private behind = 0
  /** Rows were taken out while a page was on its way: it may still have them, and lack others. */
  private isOutdated = false

  constructor(
    private readonly keyOf: (item: T) => unknown,
    public items: T[] = [],
  ) {}

  /** The state of a list of these rows while nothing is loading. */
  stateFor(pageSize: number) {
    const { length } = this.items
    if (!this.isLoaded && !length) return State.error
    if (this.hasMore) return State.inactive
    if (!length) return State.noResult
    return this.isWhole || length < pageSize ? State.noMoreFirst : State.noMore
  }

  nextPage(pageSize: number) {
    this.isOutdated = false
    return Math.floor(this.before / pageSize) + 1
  }

  /** A page that doesn't go on where the list ends only tells where to ask again. */
  add(page: ListPage<T> | T[], { currentPage, numPerPage }: PageQuery) {
    if (this.isOutdated) return
    if (Array.isArray(page)) {
      Object.assign(this, { items: page, isWhole: true, hasMore: false, isLoaded: true })
      return
    }
    const { list, received, totalCount, nextCursor } = page
    const start = (currentPage - 1) * numPerPage
    const next = totalCount ? totalCount - this.behind : start
    if (next < start) {
      this.before = Math.max(0, next)
      return
    }
    const added = this.unknownOf(list)
    this.items = [...toRaw(this.items), ...added]
    this.isLoaded = true
    this.before = start + received
    this.behind = (totalCount ?? 0) - this.before
    this.hasMore =
      nextCursor === undefined
        ? received >= numPerPage && (added.length > 0 || this.behind > 0)
        : nextCursor !== null && nextCursor !== this.cursor
    this.cursor = nextCursor ?? this.cursor
  }

  /** What newer rows push onto the next page comes a second time. */
  private unknownOf(rows: T[]) {
    const known = new Set(this.items.map(this.keyOf))
    return rows.filter((item) => {
      const key = this.keyOf(item)
      return key == null || (!known.has(key) && known.add(key))
    })
  }

  /** These have left the server's list, whatever this one has of them. */
  takeOut(gone: T[]) {
    const keys = new Set(gone.map(this.keyOf))
    const left = this.items.filter((item) => !keys.has(this.keyOf(item)))
    this.moveUp(this.items.length - left.length)
    this.items = left
    this.isOutdated ||= gone.length > 0
  }

  /** So many rows have left the server's list. */
  moveUp(count: number) {
    this.before = Math.max(0, this.before - count)
  }
}
