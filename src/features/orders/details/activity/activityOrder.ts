import { LocationInfo } from '@/shared/locationInfo'
import { apiPost } from '@/net/apiClient'
import { amount, existing, id, lenient, readFrom, record, text, whole, type RecordOf } from '@/data/records'

export const ActivityOrder = record({
  activityId: id,
  activityImg: text,
  activityName: text,
  createTime: lenient(text),
  discountAmount: amount,
  enabledRefund: whole,
  holdingTime: lenient(text),
  id,
  orderNo: id,
  orderStatus: whole,
  payAmount: amount,
  payStatus: whole,
  payTime: lenient(text),
  peoples: whole,
  sessionName: text,
  shopId: id,
  totalAmount: amount,
  zoneName: lenient(text),
  zoneInfo: readFrom('zone', LocationInfo),
  businessType: whole,
  payMethodName: lenient(text),
})
export type ActivityOrder = RecordOf<typeof ActivityOrder>

export const fetchActivityOrder = (orderNo: string) =>
  apiPost('/v2/activity/order/info', { data: { orderNo }, read: existing(ActivityOrder) })
