import { apiPost } from '@/net/apiClient'
import { amount, existing, id, lenient, list, record, text, whole, type RecordOf } from '@/data/records'

export const TicketParentOrder = record({
  count: whole,
  createTime: lenient(text),
  discountAmount: amount,
  funId: id,
  funName: lenient(text),
  id,
  orderStatus: whole,
  orders: list(record({ orderNo: id })),
  pOrderNo: id,
  payAmount: amount,
  payMethodName: lenient(text),
  payStatus: whole,
  payTime: lenient(text),
  pic: text,
  price: amount,
  remainingTime: whole,
  remarks: text,
  serviceDate: lenient(text),
  shopId: id,
  ticketName: text,
  totalAmount: amount,
})
export type TicketParentOrder = RecordOf<typeof TicketParentOrder>

export const fetchTicketParentOrder = (pOrderNo: string) =>
  apiPost('/v1/fun/order/parent/info', { data: { pOrderNo }, read: existing(TicketParentOrder) })
