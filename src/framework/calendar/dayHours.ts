import { parseDate } from '@/data/dates'
import type { Day } from './calendarMonths'

export interface CalendarEntry<T> {
  data: T
  start: Date
  end: Date
}

interface PlacedEntry<T> extends CalendarEntry<T> {
  /** In hours from the top of the timeline. */
  top: number
  height: number
  lane: number
  lanes: number
}

/** In hours. */
const minHeight = 0.5

export function placeEntries<T>(entries: CalendarEntry<T>[], day: Day, from: number, to: number) {
  const opening = parseDate(day)!
  const closing = parseDate(day)!
  opening.setHours(from)
  closing.setHours(to)
  const hourOf = (time: Date) =>
    (Math.min(Math.max(time.getTime(), opening.getTime()), closing.getTime()) - opening.getTime()) / 3_600_000

  const placed: PlacedEntry<T>[] = entries
    .filter(({ start, end }) => start < closing && (start >= opening || end > opening))
    .map((entry) => {
      const top = Math.min(hourOf(entry.start), to - from - minHeight)
      const height = Math.max(hourOf(entry.end) - top, minHeight)
      return { ...entry, top, height, lane: 0, lanes: 1 }
    })
    .sort((one, other) => one.top - other.top)

  let group: PlacedEntry<T>[] = []
  for (const entry of placed) {
    const beside = group.filter(({ top, height }) => top + height > entry.top)
    if (!beside.length) group = []
    const taken = beside.map(({ lane }) => lane)
    while (taken.includes(entry.lane)) entry.lane++
    group.push(entry)
    const lanes = Math.max(...group.map(({ lane }) => lane)) + 1
    for (const member of group) member.lanes = lanes
  }
  return placed
}
