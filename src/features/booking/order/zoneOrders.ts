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

/** Whether two texts begin on the same day and at the same hour, as far as both say when. */
const areAtSameTime = (one: string, other: string) =>
  [/\d{4}-\d\d-\d\d/g, /\d\d:\d\d/g].every((pattern) => {
    const [first, second] = [one, other].map((text) => text.match(pattern)?.sort()[0])
    return !first || !second || first === second
  })

/**
 * Orders hours, or a part of somebody else's, and goes on to the cashier. The pages that led there go; the venue
 * stays beneath, or else the first page. `hours` are the chosen ones as the user has read them.
 */
export async function bookZone(body: JsonMap, page: PageRoute, hours: unknown = '') {
  const { zoneId, currentDate, sessionIds, amount } = body
  const purchase = {
    orderType: OrderType.zone,
    body,
    bought: { zoneId, currentDate, sessionIds },
    isFor: ({ showSessionNameList: names }: JsonMap) =>
      areAtSameTime(String(names ?? ''), `${String(currentDate)} ${String(hours)}`),
    amount: Number(amount),
  }
  const order = await placeOrder(purchase, createZoneOrder)
  if (!page.isOpen) return
  const venue = pages.routes.findLast(({ path }) => path === venuePath)
  void openPlacedOrder(order, { above: venue ?? pages.routes[0] })
}
