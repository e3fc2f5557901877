/** The day that is `days` from today, at `hour`: 9.5 is half past nine. */
export function daysFromNow(days: number, hour = 0) {
  const now = new Date()
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + days, 0, hour * 60)
}

const weekdays = '日一二三四五六'
export const weekdayOf = (date: Date) => weekdays[date.getDay()]

/** Days until the next "六" (Saturday), from 1 to 7. */
export const daysUntil = (weekday: string) => ((weekdays.indexOf(weekday) - new Date().getDay() + 6) % 7) + 1

/** "2027-01-16" */
export const dayText = (date: Date) => date.toLocaleDateString('sv')
/** "1月16日" */
export const shortDay = (date: Date) => `${date.getMonth() + 1}月${date.getDate()}日`
/** "09:30" */
export const clock = (date: Date) => date.toTimeString().slice(0, 5)
/** "1月16日 周六 09:30-11:30" */
export const timeOf = ({ start, end }: { start: Date; end: Date }) =>
  `${shortDay(start)} 周${weekdayOf(start)} ${clock(start)}-${clock(end)}`
