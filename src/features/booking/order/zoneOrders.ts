import type { JsonMap } from '@/data/json'
import { id, lenient, readableItems, record, text, type RecordOf } from '@/data/records'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { pages } from '@/framework/navigation/pageStack'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'
import { openPlacedOrder, placeOrder } from '@/features/orders/placing/placeOrder'
import { venuePath } from '../routes'

const ZoneTerm = record({
  termId: lenient(id),
  /** In which of two boxes it stands: "1" or "2". */
  type: lenient(text),
  title: lenient(text),
  content: lenient(text),
})
export type ZoneTerm = RecordOf<typeof ZoneTerm>

export const fetchZoneTerms = () => apiPost('/v2/zone/order/terms', { read: readableItems(ZoneTerm).read })

const createZoneOrder = (data: object) => apiPost('/v2/zone/order/createOrder', { data, showLoading: true })

/**
 * Orders hours, or a part of somebody else's, and goes on to the cashier. The pages that led there go; the venue
 * stays beneath, or else the first page.
 */
export async function bookZone(body: JsonMap, page: PageRoute) {
  const { zoneId, amount } = body
  const order = await placeOrder(
    { orderType: OrderType.zone, body, bought: { zoneId }, amount: Number(amount) },
    createZoneOrder,
  )
  if (!page.isOpen) return
  const venue = pages.routes.findLast(({ path }) => path === venuePath)
  void openPlacedOrder(order, { above: venue ?? pages.routes[0] })
}
