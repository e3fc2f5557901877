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

/** The order as its kind's service keeps it. One that can't be read is empty: the other orders still show. */
const snapshot: Rule<JsonMap> = { name: 'snapshot', read: decoded, write: (held) => held }

/** An order of any kind, as the list of all orders has it. */
export const TotalOrderRow = record({
  id,
  createTime: text,
  /** The order's id within its own kind. */
  orderId: id,
  orderNo: id,
  orderType: whole,
  /** Where the order itself stands. */
  originState: whole,
  snapshot,
  /** The tab that the order belongs to. */
  summaryState: whole,
})
export type TotalOrderRow = RecordOf<typeof TotalOrderRow>

/** The user's own of one kind. */
export async function fetchNewestOrders(orderType: number) {
  const query = { orderTypes: [orderType], summaryState: '' }
  return (await fetchTotalOrders({ currentPage: 1, numPerPage: 20, query })).list
}

export const fetchTotalOrders = (query: PageQuery) =>
  apiPost('/v1/totalOrder/list', { data: query, read: pagedData(TotalOrderRow) })
