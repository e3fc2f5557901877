import { toRaw } from 'vue'
import type { ListPage, PageQuery } from '@/data/paging'
import { QVScrollViewState as State } from '../loadingStates'

/** Consecutive pages without new rows after which a list ends, even if the server reports more. */
const maxRepeatedPages = 10

/**
 * The loaded rows of a list, and where its next page starts. The server's list changes between two requests: new rows
 * push others onto a later page, and after removals others move up onto an earlier page.
 */
export class LoadedRows<T> {
  /** False while there are only cached rows. */
  isLoaded = false
  /** The list arrived in one response, without pages. */
  isWhole = false
  hasMore = true
  /** Replaces the page number in requests that page by cursor. */
  cursor = '0'
  /** All rows before this position of the server's list are known. */
  private position = 0
  private total = 0
  /** Start of the last page that made the list go back, because rows may have moved up past it. */
  private wentBackFrom = 0
  private repeatedPages = 0
  /** Keys of removed rows: the server may still send them for a while. */
  private readonly removed = new Set<unknown>()
  /** Rows removed since the last request. Its response may or may not contain them. */
  private removedMeanwhile = 0

  constructor(
    private readonly keyOf: (item: T) => unknown,
    public items: T[] = [],
  ) {}

  stateFor(pageSize: number) {
    const { length } = this.items
    if (!this.isLoaded && !length) return State.error
    if (this.hasMore) return State.inactive
    if (!length) return State.noResult
    return this.isWhole || length < pageSize ? State.noMoreFirst : State.noMore
  }

  get isBehind() {
    return this.position <= this.wentBackFrom
  }

  nextPage(pageSize: number) {
    this.removedMeanwhile = 0
    return Math.floor(this.position / pageSize) + 1
  }

  add(response: ListPage<T> | T[], { currentPage, numPerPage }: PageQuery) {
    this.isLoaded = true
    this.isWhole = Array.isArray(response)
    const page = Array.isArray(response) ? { list: response, received: 0, nextCursor: null } : response
    const { list, received, totalCount, nextCursor }: ListPage<T> = page
    const before = this.items.length
    this.items = this.merge(list)
    const hasNew = this.items.length > before
    this.repeatedPages = hasNew ? 0 : this.repeatedPages + 1

    const start = (currentPage - 1) * numPerPage
    const end = start + received
    // Totals can be unreliable, so they make the list go back only once from each page.
    if (totalCount && start > this.wentBackFrom) this.moveUp(this.total - totalCount)
    this.total = totalCount || this.total
    if (start > this.position) this.wentBackFrom = start
    else this.position = end - this.removedMeanwhile

    const mayFollow = hasNew || start < this.items.length || end < this.total
    const goesOn =
      nextCursor === undefined
        ? this.position < end || (received >= numPerPage && mayFollow)
        : nextCursor !== null && nextCursor !== this.cursor
    this.hasMore = goesOn && this.repeatedPages < maxRepeatedPages
    this.cursor = nextCursor ?? this.cursor
  }

  /** Inserts the new rows of a page, each after its predecessor on that page. */
  private merge(page: T[]) {
    const items = [...toRaw(this.items)]
    const known = new Set(items.map(this.keyOf))
    let place = items.length
    for (const item of page) {
      const key = this.keyOf(item)
      if (key != null && known.has(key)) place = items.findIndex((other) => this.keyOf(other) === key) + 1
      else if (!this.removed.has(key)) items.splice(place++, 0, item)
      known.add(key)
    }
    return items
  }

  remove(gone: T[]) {
    gone.forEach((item) => this.removed.add(this.keyOf(item)))
    const left = this.items.filter((item) => !this.removed.has(this.keyOf(item)))
    this.moveUp(this.items.length - left.length)
    this.items = left
    this.removedMeanwhile += gone.length
  }

  moveUp(count: number) {
    if (count <= 0) return
    this.position = Math.max(0, this.position - count)
    this.total -= count
  }
}
