import { LocationInfo } from '@/shared/locationInfo'
import { apiPost } from '@/net/apiClient'
import { authorship } from '@/data/authorship'
import { amount, existing, id, lenient, readFrom, record, text, whole, type RecordOf } from '@/data/records'
import { writeOff } from '@/shared/codes/writeOff'

/** A sign-up for an activity. */
export const ActivityOrder = record({
  ...authorship,
  activityId: id,
  activityImg: text,
  activityName: text,
  checkRemark: text,
  checkState: whole,
  code: text,
  createTime: lenient(text),
  showFormatTime: text,
  discountAmount: amount,
  discountId: id,
  enabledRefund: whole,
  givingNumber: whole,
  holdingTime: lenient(text),
  id,
  initiator: text,
  initiatorId: id,
  isCheck: whole,
  isGiving: whole,
  isRead: whole,
  orderNo: id,
  orderStatus: whole,
  payAmount: amount,
  payStatus: whole,
  payTime: lenient(text),
  payMethod: whole,
  /** How many people it signs up. */
  peoples: whole,
  phone: text,
  refundCheckState: whole,
  refundRemark: text,
  remark: text,
  sessionId: id,
  sessionName: text,
  shopId: id,
  shopName: text,
  stateName: text,
  ticketId: id,
  totalAmount: amount,
  ...writeOff,
  writeOffRemark: text,
  zoneName: lenient(text),
  zoneInfo: readFrom('zone', LocationInfo),
  /** 2: voluntary work, which costs nothing. */
  businessType: whole,
  payMethodName: lenient(text),
})
export type ActivityOrder = RecordOf<typeof ActivityOrder>

export const fetchActivityOrder = (orderNo: string) =>
  apiPost('/v2/activity/order/info', { data: { orderNo }, read: existing(ActivityOrder) })
