import { formatDate } from '@/data/values'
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
  /** What is shown. The day stays when another month is chosen; the 31st may then lie in the next one. */
  chosen = partsOf(formatDate(new Date()))
  /** Of the days in all months seen so far. */
  readonly marks: Record<Day, string> = {}
  /** What was signed on the chosen day; null until that is known. */
  projects: VolunteerSignDay[] | null = null
  private settled = { chosen: this.chosen, projects: this.projects }

  get day(): Day {
    const { year, month, date } = this.chosen
    return formatDate(new Date(year, month - 1, date))
  }

  /** Of the chosen month. */
  get days(): Day[] {
    const { year, month } = this.chosen
    return daysBetween(formatDate(new Date(year, month - 1)), formatDate(new Date(year, month, 0)))
  }

  protected override load() {
    return this.orAsBefore(async () => {
      Object.assign(this.marks, await fetchSignStatistics(this.days[0].slice(0, 7)))
      await this.loadDay()
    })
  }

  private async loadDay() {
    this.projects = await this.askNewest('day', () => fetchSignStatisticsDetail(this.day))
    this.settled = { chosen: this.chosen, projects: this.projects }
  }

  /** Nobody must take one day's records for another's. */
  private async orAsBefore(load: () => Promise<void>) {
    try {
      await load()
    } catch (error) {
      Object.assign(this, this.settled)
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
    await this.orAsBefore(() => this.loadDay())
  }

  private choose(change: Partial<typeof this.chosen>) {
    this.chosen = { ...this.chosen, ...change }
    this.projects = null
  }
}
