const weekdays = '日一二三四五六'

/** Writes a date with a pattern of yyyy, MM, dd, HH, mm, ss and EEE, the short weekday. */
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

/** The time that a text of the server's names, local unless it says otherwise. */
export function parseDate(text: string): Date | null {
  const isDay = /^\d{4}-\d\d-\d\d$/.test(text)
  const date = new Date(isDay ? `${text}T00:00` : text.replace(' ', 'T'))
  return isNaN(date.getTime()) ? null : date
}

/** A local time from what a server sends for one: seconds or milliseconds since 1970, by their length, or a text. */
export function toDateTime(json: unknown): Date | null {
  const text = typeof json === 'number' || typeof json === 'string' ? String(json) : ''
  if (/^\d+$/.test(text)) {
    const unit = { 10: 1000, 13: 1 }[text.length]
    return unit ? new Date(Number(text) * unit) : null
  }
  return /^\d{4}-/.test(text) ? parseDate(text) : null
}

/** The same as a moment: the server writes China's time, wherever the phone is. */
export function parseServerTime(json: unknown): Date | null {
  const isLocal = typeof json === 'string' && /^\d{4}-\d\d-\d\d[ T]\d\d:\d\d(:\d\d(\.\d+)?)?$/.test(json)
  return toDateTime(isLocal ? `${json}+08:00` : json)
}

/** A moment as the server writes it. */
export function formatServerTime(moment: Date, pattern: string) {
  const aheadOfPhone = 8 * 60 + moment.getTimezoneOffset()
  return formatDate(new Date(moment.getTime() + aheadOfPhone * 60_000), pattern)
}

/** The moment that such a number or text names, wherever the phone is. */
export const toMoment = (json: string | number | null): Date | null =>
  /^\d+$/.test(String(json)) ? toDateTime(json) : parseServerTime(String(json ?? ''))

export function parseDouble(text: string): number | null {
  return /^\s*[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?\s*$/i.test(text) ? Number(text) : null
}

/** The whole part of a number in a text. */
export function parseIntOrNull(text: string): number | null {
  const number = parseDouble(text)
  return number === null ? null : Math.trunc(number)
}

export const isNullOrEmpty = (text: string | null | undefined): text is null | undefined | '' => !text?.trim()
/** In a sentence; of a long text the beginning. */
export const quoted = (text: string | null) => `“${(text ?? '').trim().replace(/^(.{16}).{2,}$/su, '$1…')}”`
export const isNonBlankText = (text: string | null | undefined): text is string => !isNullOrEmpty(text)

/** The parts of an address; null where it is none. */
export function parseUrl(address: string | null | undefined): URL | null {
  try {
    return new URL(address ?? '')
  } catch {
    return null
  }
}

/** A text as the part of a pattern that finds exactly it. */
export const literally = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')
