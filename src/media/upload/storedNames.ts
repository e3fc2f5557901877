/** What tells stored files from others, however the server writes their addresses: joined by commas, like these. */
export const storedNames = (addresses: string | null | undefined) =>
  (addresses ?? '').split(',').map((address) => address.replace(/\?.*|.*\//g, ''))
