/** A header takes only printable ASCII; anything else would make every request fail. */
const usable = (value: unknown) => /^[\x20-\x7e]+$/.test(String(value ?? ''))

/** The headers that have a value which can be sent. */
export const withValues = (headers: Record<string, unknown>): Record<string, string> =>
  Object.fromEntries(
    Object.entries(headers)
      .filter(([, value]) => usable(value))
      .map(([name, value]) => [name, String(value)]),
  )
