/*
 * Asks for a start and then an end in two consecutive sheets, and returns both or nothing.
 */
import { pickDateTime } from '@/framework/calendar/pickDateTime'
import { wait } from '@/framework/timing/wait'

const minute = 60 * 1000
/**
 * 1095 days, or three years of 365 days, counted from the earliest selectable time.
 */
const furthest = 1095 * 24 * 60 * minute
const later = (time: Date, by: number) => new Date(time.getTime() + by)
const from = (earliest: Date) => ({ earliest, latest: later(earliest, furthest) })

/** The proposed end keeps the former length. */
export async function pickPeriod(former: { start: Date | null; end: Date | null }) {
  const length = former.start && former.end ? former.end.getTime() - former.start.getTime() : 0
  const start = await pickDateTime({ ...from(new Date()), title: '开始时间', start: former.start })
  if (!start) return
  // Lets the first sheet close.
  await wait(200)
  const earliestEnd = later(start, 5 * minute)
  // A former period from 19:00 to 21:00 and a new start at 9:00 propose 11:00. The end must be at
  // least five minutes after the start.
  const end = await pickDateTime({ ...from(earliestEnd), title: '结束时间', start: later(start, length) })
  return end && { start, end }
}
