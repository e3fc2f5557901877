import { id, lenient, readableItems, record, text, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'

const ZoneTerm = record({
  termId: lenient(id),
  type: lenient(text),
  title: lenient(text),
  content: lenient(text),
})
export type ZoneTerm = RecordOf<typeof ZoneTerm>

export const fetchZoneTerms = () => apiPost('/v2/zone/order/terms', { read: readableItems(ZoneTerm).read })

export const createZoneOrder = (data: object) =>
  apiPost('/v2/zone/order/createOrder', { data, showLoading: true })

export const wantedHours = (zoneId: unknown, date: unknown, holdingTimes: unknown[]) => ({
  orderType: OrderType.zone,
  things: holdingTimes.map((time) => ({ zoneId, hour: `${String(date)} ${String(time)}` })),
  isUnique: true,
})
