import { id, lenient, readableItems, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'

const ZoneTerm = record({
  termId: lenient(id),
  /** The box that contains it: "1" or "2". */
  type: lenient(text),
  title: lenient(text),
  content: lenient(text),
})
export type ZoneTerm = RecordOf<typeof ZoneTerm>

export const fetchZoneTerms = () => apiPost('/v2/zone/order/terms', { read: readableItems(ZoneTerm).read })

export const createZoneOrder = (data: object) =>
  apiPost('/v2/zone/order/createOrder', { data, showLoading: true })

/** Describes the hours as an order contains them. They can't be ordered twice. */
export const wantedHours = (zoneId: unknown, date: unknown, hours: unknown[]) => ({
  orderType: OrderType.zone,
  things: hours.map((time) => ({ zoneId, hour: `${String(date)} ${String(time)}` })),
  isUnique: true,
})
