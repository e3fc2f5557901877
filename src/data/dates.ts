const weekdays = '日一二三四五六'

/** Patterns consist of yyyy, MM, dd, HH, mm, ss and EEE, the short weekday. */
export function formatDate(date: Date, pattern = 'yyyy-MM-dd') {
  const two = (number: number) => String(number).padStart(2, '0')
  const parts: Record<string, string> = {
    yyyy: String(date.getFullYear()),
    MM: two(date.getMonth() + 1),
    dd: two(date.getDate()),
    HH: two(date.getHours()),
    mm: two(date.getMinutes()),
    ss: two(date.getSeconds()),
    EEE: `周${weekdays[date.getDay()]}`,
  }
  return pattern.replace(/yyyy|MM|dd|HH|mm|ss|EEE/g, (part) => parts[part])
}

/** Parses a date in local time, unless the text names a time zone. */
export function parseDate(text: string): Date | null {
  const isDay = /^\d{4}-\d\d-\d\d$/.test(text)
  const date = new Date(isDay ? `${text}T00:00` : text.replace(' ', 'T'))
  return isNaN(date.getTime()) ? null : date
}

/** Accepts seconds or milliseconds since 1970, told apart by their length, and dates as text in local time. */
export function toDateTime(json: unknown): Date | null {
  const text = typeof json === 'number' || typeof json === 'string' ? String(json) : ''
  if (/^\d+$/.test(text)) {
    const unit = { 10: 1000, 13: 1 }[text.length]
    return unit ? new Date(Number(text) * unit) : null
  }
  return /^\d{4}-/.test(text) ? parseDate(text) : null
}

/** Like `toDateTime`, but reads text in China's time zone, which the server uses. */
export function parseServerTime(json: unknown): Date | null {
  const isLocal = typeof json === 'string' && /^\d{4}-\d\d-\d\d[ T]\d\d:\d\d(:\d\d(\.\d+)?)?$/.test(json)
  return toDateTime(isLocal ? `${json}+08:00` : json)
}

export function formatServerTime(moment: Date, pattern: string) {
  const aheadOfPhone = 8 * 60 + moment.getTimezoneOffset()
  return formatDate(new Date(moment.getTime() + aheadOfPhone * 60_000), pattern)
}
