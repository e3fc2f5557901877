/** As the maintenance service writes times: "2026-03-05 09:30", by local time. */
export const written = (time: Date) => time.toLocaleString('sv').slice(0, 16)

/** So many days from today, at an hour. */
export function atHour(days: number, hour: number, minute = 0) {
  const time = new Date()
  time.setDate(time.getDate() + days)
  time.setHours(hour, minute, 0, 0)
  return written(time)
}
