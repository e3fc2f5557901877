const small = new Map<string, string>()

/** Call this when a smaller version of a picture has loaded. */
export function rememberSmall(original: string, address: string) {
  small.delete(original)
  small.set(original, address)
  if (small.size > 300) small.delete(small.keys().next().value!)
}

/** The last smaller version of a picture, which the browser has probably cached. */
export const smallOf = (original: string) => small.get(original)
