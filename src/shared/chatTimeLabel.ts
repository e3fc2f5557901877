import { formatDate, toDateTime } from '@/data/dates'
import { minutes } from '@/framework/timing/minutes'

const day = 24 * 60 * 60 * 1000
const justNow = 3 * 60 * 1000

/** A missing time counts as now. Labels in views update every minute. */
export function chatTimeLabel(value: unknown, now = new Date()): string {
  void minutes.value
  const time = value instanceof Date ? value : (toDateTime(value) ?? now)
  const isOn = (date: number) => formatDate(time) === formatDate(new Date(date))
  const clock = formatDate(time, 'HH:mm')
  if (isOn(now.getTime())) return now.getTime() - time.getTime() < justNow ? '刚刚' : clock
  if (isOn(now.getTime() - day)) return `昨天 ${clock}`
  if (isOn(now.getTime() - 2 * day)) return `前天 ${clock}`
  return formatDate(time, time.getFullYear() === now.getFullYear() ? 'MM-dd' : 'yyyy-MM-dd')
}
