import { toRaw } from 'vue'
import type { ListPage, PageQuery } from '@/data/paging'
import { QVScrollViewState as State } from '../enums'

/** While somebody reads a page, others may well push a few more down, but hardly so many. */
const mostFruitless = 10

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
  /** So many it has, where it tells. */
  private total = 0
  /** So many answers in a row have brought nothing new. */
  private fruitless = 0
  /** What was taken out. A server may go on listing it for a while. */
  private readonly gone = new Set<unknown>()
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

  add(page: ListPage<T> | T[], query: PageQuery) {
    if (this.isOutdated) return
    if (Array.isArray(page)) {
      Object.assign(this, { items: page, isWhole: true, hasMore: false, isLoaded: true })
      return
    }
    const { length } = this.items
    this.addPage(page, query)
    this.fruitless = this.items.length > length ? 0 : this.fruitless + 1
    // Whatever a server answers, a list that gets nothing new comes to its end.
    this.hasMore &&= this.fruitless < mostFruitless
  }

  private addPage(
    { list, received, totalCount, nextCursor }: ListPage<T>,
    { currentPage, numPerPage }: PageQuery,
  ) {
    if (totalCount) this.moveUp(this.total - totalCount)
    this.total = totalCount ?? 0
    const start = (currentPage - 1) * numPerPage
    // What has moved up onto an earlier page comes first.
    if (this.before < start) return
    const added = this.unknownOf(list)
    this.items = [...toRaw(this.items), ...added]
    this.isLoaded = true
    this.before = start + received
    this.hasMore =
      nextCursor === undefined
        ? received >= numPerPage && (added.length > 0 || this.before < this.total)
        : nextCursor !== null && nextCursor !== this.cursor
    this.cursor = nextCursor ?? this.cursor
  }

  /** What newer rows push onto the next page comes a second time. */
  private unknownOf(rows: T[]) {
    const known = new Set([...this.items.map(this.keyOf), ...this.gone])
    return rows.filter((item) => {
      const key = this.keyOf(item)
      return key == null || (!known.has(key) && known.add(key))
    })
  }

  /** These have left the server's list, whatever this one has of them. */
  takeOut(gone: T[]) {
    gone.forEach((item) => this.gone.add(this.keyOf(item)))
    const left = this.items.filter((item) => !this.gone.has(this.keyOf(item)))
    this.moveUp(this.items.length - left.length)
    this.items = left
    this.isOutdated ||= gone.length > 0
  }

  /** So many rows have left the server's list. */
  moveUp(count: number) {
    if (count <= 0) return
    this.before = Math.max(0, this.before - count)
    this.total -= count
  }
}
