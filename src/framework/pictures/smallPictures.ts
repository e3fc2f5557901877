/**
 * Remembers the small version's address for up to 300 originals and drops the one stored longest
 * ago.
 */
const small = new Map<string, string>()

export function rememberSmall(original: string, address: string) {
  // Setting alone would keep an existing key at its old place, and it would be dropped too early.
  small.delete(original)
  small.set(original, address)
  if (small.size > 300) small.delete(small.keys().next().value!)
}

/** The browser has probably cached it. */
export const smallOf = (original: string) => small.get(original)
