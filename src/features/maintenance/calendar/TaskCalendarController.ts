import { formatDate } from '@/data/dates'
import type { CalendarEntry } from '@/framework/calendar/dayHours'
import type { Day } from '@/framework/calendar/calendarMonths'
import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { fetchUserCalendar, type PendingOrder } from '../pendingOrders'

export class TaskCalendarController extends BaseController {
  /** The day whose tasks are shown. Follows `requestedDay` once its tasks have loaded. */
  selectedDay: Day = formatDate(new Date())
  requestedDay = this.selectedDay
  entries: CalendarEntry<PendingOrder>[] = []

  protected override async load() {
    const day = this.requestedDay
    try {
      this.entries = toEntries(await fetchUserCalendar(day, day))
      this.selectedDay = day
    } catch (error) {
      this.requestedDay = this.selectedDay
      throw error
    }
  }

  protected override watches(): Marker[] {
    return ['maintenanceTasks']
  }

  override onUserLogout() {
    this.entries = []
  }

  selectDay(day: Day) {
    this.requestedDay = day
    return this.loadAndMarkCompleted()
  }
}

function toEntries(orders: PendingOrder[]) {
  const now = new Date()
  return orders
    .map((order) => ({ data: order, start: order.dueStartTime ?? now, end: order.dueEndTime ?? now }))
    .filter(({ start, end }) => start <= end)
}
