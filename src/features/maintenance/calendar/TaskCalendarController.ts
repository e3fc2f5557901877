import { formatDate } from '@/data/values'
import type { CalendarEntry } from '@/framework/calendar/dayHours'
import type { Day } from '@/framework/calendar/calendarMonths'
import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { fetchUserCalendar, type PendingOrder } from '../pendingOrders'

/** The user's tasks, day by day. */
export class TaskCalendarController extends BaseController {
  /** Whose tasks are shown. Another day takes its place once its tasks have come. */
  selectedDay: Day = formatDate(new Date())
  askedDay = this.selectedDay
  entries: CalendarEntry<PendingOrder>[] = []

  protected override async load() {
    const day = this.askedDay
    try {
      this.entries = toEntries(await fetchUserCalendar(day, day))
      this.selectedDay = day
    } catch (error) {
      this.askedDay = this.selectedDay
      throw error
    }
  }

  /** What was done on its page is no longer to be done here. */
  protected override watches(): Marker[] {
    return ['maintenanceTasks']
  }

  override onUserLogout() {
    this.entries = []
  }

  selectDay(day: Day) {
    this.askedDay = day
    return this.loadAndMarkCompleted()
  }
}

/** What has no time stands at the present one. */
function toEntries(orders: PendingOrder[]) {
  const now = new Date()
  return orders
    .map((order) => ({ data: order, start: order.dueStartTime ?? now, end: order.dueEndTime ?? now }))
    .filter(({ start, end }) => start <= end)
}
