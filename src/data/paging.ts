import { isJsonMap, type JsonMap } from './json'
import { asT, readableItems, text, whole, type ValueRule } from './records'

/** Pages are counted from 1. */
export interface PageQuery {
  currentPage: number
  numPerPage: number
  query?: unknown
}

export const pagingQueryJson = (paging: { page: number; pageSize: number }, query?: unknown): PageQuery => ({
  currentPage: paging.page,
  numPerPage: paging.pageSize,
  ...(query !== undefined && { query }),
})

export interface ListPage<T> {
  /** Number of rows in the response, including unreadable ones. */
  received: number
  list: T[]
  totalCount?: number
  /** Null after the last page. */
  nextCursor?: string | null
}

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

export const cursorPage =
  <T>(item: ValueRule<T>) =>
  (json: unknown) => {
    const page = isJsonMap(json) ? json : {}
    const nextCursor = asT(text, page.nextCursor)
    return { ...rowsOf(item, page), nextCursor: nextCursor === '-1' ? null : nextCursor || null }
  }
