/** A header with any character but printable ASCII makes the request fail. */
const usable = (value: unknown) => /^[\x20-\x7e]+$/.test(String(value ?? ''))

export const withValues = (headers: Record<string, unknown>): Record<string, string> =>
  Object.fromEntries(
    Object.entries(headers)
      .filter(([, value]) => usable(value))
      .map(([name, value]) => [name, String(value)]),
  )
