/** Headers hold only printable ASCII. Any other character makes the request fail. */
const usable = (value: unknown) => /^[\x20-\x7e]+$/.test(String(value ?? ''))

/** Drops headers without a valid value. */
export const withValues = (headers: Record<string, unknown>): Record<string, string> =>
  Object.fromEntries(
    Object.entries(headers)
      .filter(([, value]) => usable(value))
      .map(([name, value]) => [name, String(value)]),
  )
