export interface DateTimeRange {
  earliest: Date
  latest: Date
}

const minuteStep = 5
const stepTime = minuteStep * 60_000

export const stepAfter = (date: Date) => new Date(Math.ceil(date.getTime() / stepTime) * stepTime)
const stepBefore = (date: Date) => new Date(Math.floor(date.getTime() / stepTime) * stepTime)

const units = ['年', '月', '日', '时', '分']
export const partsOf = (date: Date) => [
  date.getFullYear(),
  date.getMonth() + 1,
  date.getDate(),
  date.getHours(),
  date.getMinutes(),
]
const lengthOfMonth = (year: number, month: number) => new Date(year, month, 0).getDate()

export function nearestTime([year, month, day, hour, minute]: number[], { earliest, latest }: DateTimeRange) {
  const shown = new Date(year, month - 1, Math.min(day, lengthOfMonth(year, month)), hour, minute)
  const time = Math.min(
    Math.max(stepAfter(shown).getTime(), stepAfter(earliest).getTime()),
    stepBefore(latest).getTime(),
  )
  return new Date(time)
}

/** Options of each wheel, from year to minute, while the wheels show the given time. */
export function dateTimeColumns(shown: Date, { earliest, latest }: DateTimeRange) {
  const parts = partsOf(shown)
  const first = partsOf(stepAfter(earliest))
  const last = partsOf(stepBefore(latest))
  const lowest = [first[0], 1, 1, 0, 0]
  const highest = [last[0], 12, lengthOfMonth(parts[0], parts[1]), 23, 59]
  return units.map((unit, index) => {
    const isWithin = (edge: number[]) => edge.slice(0, index).every((part, before) => part === parts[before])
    const from = isWithin(first) ? first[index] : lowest[index]
    const to = isWithin(last) ? last[index] : highest[index]
    const step = unit === '分' ? minuteStep : 1
    return Array.from({ length: Math.floor((to - from) / step) + 1 }, (_, steps) => {
      const value = from + steps * step
      return { value, text: `${String(value).padStart(2, '0')}${unit}` }
    })
  })
}
