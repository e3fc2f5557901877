import { isJsonMap } from '@/data/json'

/** The record may have further fields and lists in another order. Numbers equal their strings. */
export function matches(record: unknown, expected: unknown): boolean {
  if (Array.isArray(expected))
    return (
      Array.isArray(record) &&
      expected.every((one) => record.some((other) => matches(other, one))) &&
      record.every((other) => expected.some((one) => matches(other, one)))
    )
  if (isJsonMap(expected))
    return isJsonMap(record) && Object.entries(expected).every(([key, value]) => matches(record[key], value))
  return String(record ?? '') === String(expected ?? '')
}
