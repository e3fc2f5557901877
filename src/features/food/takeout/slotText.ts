import { formatDate, parseDate } from '@/data/dates'
import type { DeliveryTimeGroup, DeliveryTimeSlot } from '../orderRequests'

/** In the evening, the first slot can be tomorrow's. */
export function slotText(slot: DeliveryTimeSlot | undefined, days: DeliveryTimeGroup[]) {
  const date = parseDate(slot?.datetime ?? '')
  const isToday = date && formatDate(date) === formatDate(new Date())
  const day = days.find(({ children }) => children.some(({ datetime }) => datetime === slot?.datetime))
  return [!isToday && day?.text, slot?.text].filter(Boolean).join(' ')
}
