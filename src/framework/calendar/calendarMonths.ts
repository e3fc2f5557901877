import { formatDate } from '@/data/dates'

/** Such as "2025-03-01", which is independent of time zones and can be compared by `<`. */
export type Day = string

export interface CalendarMonth {
  year: number
  /** From 1. */
  month: number
  /** Empty cells before the 1st, in weeks that start on Monday. */
  blanks: number
  days: Day[]
}

export function dayAfter(day: Day, count = 1): Day {
  const [year, month, date] = day.split('-').map(Number)
  return formatDate(new Date(year, month - 1, date + count))
}

export function daysBetween(first: Day, last: Day): Day[] {
  const days = []
  for (let day = first; day <= last; day = dayAfter(day)) days.push(day)
  return days
}

export function monthsBetween(first: Day, last: Day): CalendarMonth[] {
  const months: CalendarMonth[] = []
  const [year, month] = first.split('-').map(Number)
  for (let start = new Date(year, month - 1); formatDate(start) <= last;) {
    const next = new Date(start.getFullYear(), start.getMonth() + 1)
    const length = new Date(next.getFullYear(), next.getMonth(), 0).getDate()
    months.push({
      year: start.getFullYear(),
      month: start.getMonth() + 1,
      blanks: (start.getDay() + 6) % 7,
      days: Array.from({ length }, (_, index) =>
        formatDate(new Date(start.getFullYear(), start.getMonth(), index + 1)),
      ),
    })
    start = next
  }
  return months
}
