import { apiPost } from '@/net/apiClient'
import { authorship } from '@/data/authorship'
import { amount, existing, id, lenient, list, record, text, whole, type RecordOf } from '@/data/records'
import { writeOff } from '@/shared/codes/writeOff'

const ticket = {
  ...authorship,
  count: whole,
  createTime: lenient(text),
  funId: id,
  funName: lenient(text),
  id,
  orderStatus: whole,
  pOrderNo: id,
  payAmount: amount,
  payMethod: whole,
  payStatus: whole,
  payTime: lenient(text),
  pic: text,
  price: amount,
  remarks: text,
  serviceDate: lenient(text),
  shopId: id,
  ticketId: id,
  ticketName: text,
  ticketType: whole,
  ticketTypeName: text,
  totalAmount: amount,
}

/** One ticket of a purchase, with a number and a code of its own. */
const TicketOrder = record({
  ...ticket,
  funSharePic: text,
  givingNum: whole,
  orderNo: id,
  pId: id,
  phone: text,
  ...writeOff,
  writeOffRemark: text,
})

/** A purchase of tickets for a place to visit. */
export const TicketParentOrder = record({
  ...ticket,
  discountId: id,
  discountName: text,
  discountAmount: amount,
  isRead: whole,
  orders: list(TicketOrder),
  remainingTime: whole,
  payMethodName: lenient(text),
})
export type TicketParentOrder = RecordOf<typeof TicketParentOrder>

export const fetchTicketParentOrder = (pOrderNo: string) =>
  apiPost('/v1/fun/order/parent/info', { data: { pOrderNo }, read: existing(TicketParentOrder) })
