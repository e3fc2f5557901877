import { isJsonMap } from './json'
import { asT, list, readableItems, record, text, truth, whole, type Rule, type ValueRule } from './records'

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

export interface PagedData<T> {
  totalCount: number
  pageSize: number
  currPage: number
  totalPage: number
  /** With the rows that can't be read. */
  received: number
  list: T[]
}

const total = (json: unknown) => asT(whole, json) ?? 0

/**
 * Reads the answer of a list as one of its pages. A row that can't be read doesn't hide the others; where none can be,
 * neither can the answer.
 */
export const pagedData =
  <T>(item: ValueRule<T>) =>
  (json: unknown): PagedData<T> => {
    const page = isJsonMap(json) ? json : {}
    const received = Array.isArray(page.list) ? page.list.length : 0
    const rows = readableItems(item).read(page.list)
    if (received && !rows.length) throw new TypeError('no row can be read')
    return {
      totalCount: total(page.totalCount),
      pageSize: total(page.pageSize),
      currPage: total(page.currPage),
      totalPage: total(page.totalPage),
      received,
      list: rows,
    }
  }

/** One page of a list that pages by cursor: the next page is asked for with `nextCursor`, while there is one. */
export const cursorPage = <T>(item: Rule<T | null>) =>
  record({ emptyList: truth, list: list(item), nextCursor: text, notEmptyList: truth })
