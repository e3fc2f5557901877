import { id, lenient, record, truth, type RecordOf } from '@/data/records'
import { getStoredUserId } from '@/data/storedKeys'
import { canBePaid, findPayState } from '@/features/wallet/payments'

export const CourseOrder = record({
  orderNo: lenient(id),
  isPay: lenient(truth),
  imGroupId: lenient(id),
})
export type CourseOrder = RecordOf<typeof CourseOrder>

/** Keyed by user and course. They outlive the page, because each one holds a place. */
export const unpaidOrders = new Map<string, CourseOrder>()
export const orderKey = (courseId: string) => JSON.stringify([getStoredUserId(), courseId])

/** Whether the user holds a place that can still be paid. */
export async function holdsPlace(courseId: string) {
  const order = unpaidOrders.get(orderKey(courseId))
  return !!order && canBePaid(await findPayState(order.orderNo ?? ''))
}
