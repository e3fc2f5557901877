/** The time format of the maintenance service: "2026-03-05 09:30". */
export const formatTime = (time: Date) => time.toLocaleString('sv').slice(0, 16)

export function atHour(days: number, hour: number, minute = 0) {
  const time = new Date()
  time.setDate(time.getDate() + days)
  time.setHours(hour, minute, 0, 0)
  return formatTime(time)
}
