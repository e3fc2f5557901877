import { daysBetween, type Day } from '@/framework/calendar/calendarMonths'
import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { fetchCourseCalendar, type CalendarCourse } from './timetable'

export class CourseDaysController extends BaseController {
  communityId = ''
  /** The range to load. Days outside it are kept. */
  first: Day = ''
  last: Day = ''
  private courses: Record<Day, CalendarCourse[]> = {}

  show(days: { first: Day; last: Day }) {
    Object.assign(this, days)
    if (!this.courses[days.first]) this.loadingStatus = QVLoadingStatus.loading
    return this.loadAndMarkCompleted()
  }

  protected override async load() {
    const { first, last, communityId } = this
    const days = await fetchCourseCalendar({ startTime: first, endTime: last, communityId })
    for (const day of daysBetween(first, last))
      this.courses[day] = days.find(({ date }) => date?.startsWith(day))?.courseList ?? []
  }

  on(day: Day) {
    return this.courses[day] ?? []
  }

  hasFailed(day: Day) {
    return this.loadingStatus === QVLoadingStatus.failed && !this.courses[day]
  }

  protected override watches(): Marker[] {
    return ['courses', 'paidPages']
  }

  override onUserLogout() {
    this.courses = {}
  }
}
