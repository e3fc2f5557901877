import { isJsonMap } from '@/data/json'

/** Whether a record says all that is expected. What it doesn't say isn't the same; lists may have another order. */
export function saysSame(record: unknown, expected: unknown): boolean {
  if (Array.isArray(expected))
    return (
      Array.isArray(record) &&
      expected.every((one) => record.some((other) => saysSame(other, one))) &&
      record.every((other) => expected.some((one) => saysSame(other, one)))
    )
  if (isJsonMap(expected))
    return isJsonMap(record) && Object.entries(expected).every(([key, value]) => saysSame(record[key], value))
  return String(record ?? '') === String(expected ?? '')
}
