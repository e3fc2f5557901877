import { apiPost } from '@/net/apiClient'
import { decodeJson } from '@/data/decodeJson'
import { isJsonMap, type JsonMap } from '@/data/json'
import { pagedData, type PageQuery } from '@/data/paging'
import { id, record, text, whole, type RecordOf, type Rule } from '@/data/records'

function decoded(json: unknown): JsonMap {
  try {
    const snapshot = typeof json === 'string' ? decodeJson(json) : json
    return isJsonMap(snapshot) ? snapshot : {}
  } catch {
    return {}
  }
}

/** The order's own record, whose fields depend on its type. Empty if unreadable, so that other orders still show. */
const snapshot: Rule<JsonMap> = { name: 'snapshot', read: decoded, write: (held) => held }

export const TotalOrderRow = record({
  id,
  createTime: text,
  orderId: id,
  orderNo: id,
  orderType: whole,
  /** See `OrderStatus`. */
  originState: whole,
  snapshot,
  /** Tab that contains the order. */
  summaryState: whole,
})
export type TotalOrderRow = RecordOf<typeof TotalOrderRow>

export async function fetchNewestOrders(...orderTypes: number[]) {
  const query = { orderTypes, summaryState: '' }
  return (await fetchTotalOrders({ currentPage: 1, numPerPage: 20, query })).list
}

export const fetchTotalOrders = (query: PageQuery) =>
  apiPost('/v1/totalOrder/list', { data: query, read: pagedData(TotalOrderRow) })
