import { isJsonMap } from '@/data/json'

/** Whether a record says what is expected, as far as it says anything of it. Lists may have another order. */
export function saysSame(record: unknown, expected: unknown): boolean {
  if (record == null || expected == null) return true
  if (Array.isArray(expected))
    return (
      Array.isArray(record) &&
      record.length === expected.length &&
      expected.every((one) => record.some((other) => saysSame(other, one)))
    )
  if (typeof expected === 'object')
    return isJsonMap(record) && Object.entries(expected).every(([key, value]) => saysSame(record[key], value))
  return String(record) === String(expected)
}
