/** File names identify stored files, although their addresses can vary. */
export const storedNames = (addresses: string | null | undefined) =>
  (addresses ?? '').split(',').map((address) => address.replace(/\?.*|.*\//g, ''))
