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

/** Reads the answer of a list as one of its pages. A row that can't be read doesn't hide the others. */
export const pagedData =
  <T>(item: ValueRule<T>) =>
  (json: unknown): PagedData<T> => {
    const page = isJsonMap(json) ? json : {}
    return {
      totalCount: total(page.totalCount),
      pageSize: total(page.pageSize),
      currPage: total(page.currPage),
      totalPage: total(page.totalPage),
      received: Array.isArray(page.list) ? page.list.length : 0,
      list: readableItems(item).read(page.list),
    }
  }

/** One page of a list that pages by cursor: the next page is asked for with `nextCursor`, while there is one. */
export const cursorPage = <T>(item: Rule<T | null>) =>
  record({ emptyList: truth, list: list(item), nextCursor: text, notEmptyList: truth })
