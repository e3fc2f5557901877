import { formatDate } from '@/data/dates'
import { daysBetween, type Day } from '@/framework/calendar/calendarMonths'
import { BaseController } from '@/framework/controllers/BaseController'
import { pickDate } from '@/framework/overlays/pickDate'
import type { VolunteerSignDay } from '../signRecords'
import { fetchSignStatistics, fetchSignStatisticsDetail } from './signStatistics'

const partsOf = (day: Day) => {
  const [year, month, date] = day.split('-').map(Number)
  return { year, month, date }
}

export class VolunteerStatisticsController extends BaseController {
  /** Choosing another month keeps the date, so the 31st can overflow into the month after. */
  chosen = partsOf(formatDate(new Date()))
  readonly markColors: Record<Day, string> = {}
  projects: VolunteerSignDay[] | null = null
  private lastLoaded = { chosen: this.chosen, projects: this.projects }

  get day(): Day {
    const { year, month, date } = this.chosen
    return formatDate(new Date(year, month - 1, date))
  }

  get days(): Day[] {
    const { year, month } = this.chosen
    return daysBetween(formatDate(new Date(year, month - 1)), formatDate(new Date(year, month, 0)))
  }

  protected override load() {
    return this.restoreDayOnError(async () => {
      Object.assign(this.markColors, await fetchSignStatistics(this.days[0].slice(0, 7)))
      await this.loadDay()
    })
  }

  private async loadDay() {
    this.projects = await this.askNewest('day', () => fetchSignStatisticsDetail(this.day))
    this.lastLoaded = { chosen: this.chosen, projects: this.projects }
  }

  private async restoreDayOnError(load: () => Promise<void>) {
    try {
      await load()
    } catch (error) {
      Object.assign(this, this.lastLoaded)
      throw error
    }
  }

  async pickMonth() {
    const { year, month } = this.chosen
    const start = new Date(year, month - 1)
    const first = await pickDate({
      earliest: new Date(1900, 0, 1),
      latest: new Date(),
      start,
      monthOnly: true,
    })
    if (!first) return
    this.choose({ year: first.getFullYear(), month: first.getMonth() + 1 })
    await this.loadAndMarkCompleted()
  }

  async chooseDay(day: Day) {
    this.choose(partsOf(day))
    await this.restoreDayOnError(() => this.loadDay())
  }

  private choose(change: Partial<typeof this.chosen>) {
    this.chosen = { ...this.chosen, ...change }
    this.projects = null
  }
}
