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

/** What other orders of the user's may be for as well. */
export const wantedHours = (zoneId: unknown, date: unknown, hours: unknown[]) => ({
  orderType: OrderType.zone,
  things: hours.map((time) => ({ zoneId, hour: `${String(date)} ${String(time)}` })),
})

/**
 * Orders hours, or a part of somebody else's, and goes on to the cashier. The pages that led there go; the venue
 * stays beneath, or else the first page. `hours` are the chosen ones as the user has read them.
 */
export async function bookZone(body: JsonMap, page: PageRoute, hours: unknown[]) {
  const { zoneId, currentDate, amount, confer_flag: conferFlag = 0 } = body
  const { name, mobile, note, invoice } = body
  const wanted = wantedHours(zoneId, currentDate, hours)
  const purchase = {
    ...wanted,
    body,
    content: {
      zoneId,
      conferFlag,
      showSessionNameList: wanted.things.map(({ hour }) => hour),
      ...(!conferFlag && { userInfo: { name, mobile, note, invoice: invoice ? 1 : 0 } }),
    },
    amount: Number(amount),
    isUnique: true,
  }
  const order = await placeOrder(purchase, createZoneOrder)
  if (!page.isOpen) return
  const venue = pages.routes.findLast(({ path }) => path === venuePath)
  void openPlacedOrder(order, { above: venue ?? pages.routes[0] })
}
