import { isJsonMap, type JsonMap } from './json'
import { asT, readableItems, text, whole, type ValueRule } from './records'

/** A request for one page of a list, counted from 1. */
export interface PageQuery {
  currentPage: number
  numPerPage: number
  query?: unknown
}

/** The query as it is sent: "query" only when the list has one. */
export const pagingQueryJson = (paging: { page: number; pageSize: number }, query?: unknown): PageQuery => ({
  currentPage: paging.page,
  numPerPage: paging.pageSize,
  ...(query !== undefined && { query }),
})

/** The rows of a list that one answer has brought. */
export interface ListPage<T> {
  /** With the rows that can't be read. */
  received: number
  list: T[]
  /** How many rows the whole list has, where the server tells. */
  totalCount?: number
  /** What to ask for the next page with, where pages aren't numbered; null after the last one. */
  nextCursor?: string | null
}

/** A row that can't be read doesn't hide the others; where none can be, neither can the answer. */
function rowsOf<T>(item: ValueRule<T>, { list: json }: JsonMap): ListPage<T> {
  const received = Array.isArray(json) ? json.length : 0
  const list = readableItems(item).read(json)
  if (received && !list.length) throw new TypeError('no row can be read')
  return { received, list }
}

export interface PagedData<T> extends ListPage<T> {
  totalCount: number
  pageSize: number
  currPage: number
  totalPage: number
}

const total = (json: unknown) => asT(whole, json) ?? 0

/** Reads the answer of a list as one of its pages. */
export const pagedData =
  <T>(item: ValueRule<T>) =>
  (json: unknown): PagedData<T> => {
    const page = isJsonMap(json) ? json : {}
    return {
      totalCount: total(page.totalCount),
      pageSize: total(page.pageSize),
      currPage: total(page.currPage),
      totalPage: total(page.totalPage),
      ...rowsOf(item, page),
    }
  }

/** One page of a list that pages by cursor: the next page is asked for with `nextCursor`, while there is one. */
export const cursorPage =
  <T>(item: ValueRule<T>) =>
  (json: unknown) => {
    const page = isJsonMap(json) ? json : {}
    const nextCursor = asT(text, page.nextCursor)
    return { ...rowsOf(item, page), nextCursor: nextCursor === '-1' ? null : nextCursor || null }
  }
