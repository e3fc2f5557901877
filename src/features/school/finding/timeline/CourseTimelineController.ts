import { formatDate, parseDate } from '@/data/dates'
import type { Day } from '@/framework/calendar/calendarMonths'
import type { CalendarEntry } from '@/framework/calendar/dayHours'
import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { QVLoadingStatus } from '@/framework/loadingStates'
import type { CourseLessonItem } from '../../courseRecords'
import { fetchLessonCalendar } from '../timetable'

export class CourseTimelineController extends BaseController {
  day: Day = ''
  entries: CalendarEntry<CourseLessonItem>[] = []

  override onInit() {
    this.day = formatDate(parseDate(this.page.text('date')) ?? new Date())
  }

  protected override async load() {
    const { day, page } = this
    const query = { startTime: day, endTime: day, communityId: page.text('communityId') }
    this.entries = (await fetchLessonCalendar(query)).flatMap((data) => {
      const [start, end] = [data.startTime, data.endTime].map((time) => parseDate(time ?? ''))
      return start && end ? [{ data, start, end }] : []
    })
  }

  showDay(day: Day) {
    if (day !== this.day) this.loadingStatus = QVLoadingStatus.loading
    this.day = day
    return this.loadAndMarkCompleted()
  }

  protected override watches(): Marker[] {
    return ['courses', 'paidPages']
  }
}
