/** File names from comma-separated addresses. They identify a stored file, although its address can vary. */
export const storedNames = (addresses: string | null | undefined) =>
  (addresses ?? '').split(',').map((address) => address.replace(/\?.*|.*\//g, ''))
