import { amount, id, list, readableItems, record, text, truth, whole, type RecordOf } from '@/data/records'
import { formatDate, parseDate } from '@/data/dates'
import { daysBetween } from '@/framework/calendar/calendarMonths'
import type { CalendarSettings } from '@/framework/calendar/CalendarSheet.vue'
import { apiPost } from '@/net/apiClient'
import { offerPrice } from '../../offerPrice'

export const SoldTicket = record({
  /** Id of the scenic spot. */
  funId: id,
  name: text,
  labelList: list(text),
  showPic: text,
  /** Limit per order; negative for none. */
  perMaxNum: whole,
})

export const TicketCalendarDay = record({
  calendarId: id,
  canBuy: truth,
  leftStock: whole,
  price: amount,
  /** Such as "2027-01-17". */
  serviceDate: text,
})
export type TicketCalendarDay = RecordOf<typeof TicketCalendarDay>

export const fetchTicketInfo = (ticketId: string) =>
  apiPost('/v1/fun/ticket/info', { data: { ticketId }, read: SoldTicket })

export const fetchTicketCalendar = (ticketId: string) =>
  apiPost('/v1/fun/calendar/ticketCalendar3Mon', {
    data: { ticketId },
    read: readableItems(TicketCalendarDay).read,
  })

export const dateOf = ({ serviceDate }: TicketCalendarDay) => parseDate(serviceDate ?? '')

const hasTickets = ({ leftStock }: TicketCalendarDay) => (leftStock ?? 0) > 0
export const isOnSale = (day: TicketCalendarDay) => hasTickets(day) && day.canBuy === true

function markOf(day: TicketCalendarDay) {
  if (!hasTickets(day)) return '售罄'
  return day.canBuy ? offerPrice(day.price) : '不可售'
}

export function calendarSettings(
  calendar: TicketCalendarDay[],
  selectedDate: string | null,
): CalendarSettings {
  const today = new Date()
  const first = (calendar[0] && dateOf(calendar[0])) ?? today
  const last = calendar.length > 0 ? dateOf(calendar.at(-1)!) : null
  const firstDate = formatDate(first)
  const lastDate = formatDate(last ?? new Date(first.getFullYear(), first.getMonth() + 3, 31))
  const open = new Set(calendar.filter(isOnSale).map(({ serviceDate }) => serviceDate))
  return {
    firstDate,
    lastDate,
    today: formatDate(today),
    selectedDate: selectedDate ?? firstDate,
    disabledDates: daysBetween(firstDate, lastDate).filter((day) => !open.has(day)),
    markTexts: Object.fromEntries(
      calendar.flatMap((day) => (day.serviceDate ? [[day.serviceDate, markOf(day)]] : [])),
    ),
  }
}
